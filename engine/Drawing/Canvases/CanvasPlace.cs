using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What the shader must know of the place on a canvas where it draws.</summary>
[StructLayout(LayoutKind.Sequential)]
readonly record struct CanvasPlace
{
    /// <summary>Three columns: from a pixel of the view to a point of the canvas.</summary>
    public PixelToCanvas FromScreen { get; init; }

    /// <summary>From <see cref="CanvasDepth"/>.</summary>
    public Vector4 Depth { get; init; }

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 MaskArea { get; init; }

    /// <summary>Width of the fading edge.</summary>
    public float MaskSoftness { get; init; }

    public Texture? MaskShape { get; init; }
    public float Opacity { get; init; }
}
