using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The settings with which the shader draws an item on a canvas: its depth, mask and opacity.</summary>
[StructLayout(LayoutKind.Sequential)]
readonly record struct CanvasSettings
{
    /// <summary>The transformation from a pixel of the view to a point on the canvas. The shader needs it for the mask.</summary>
    public PixelToCanvas FromScreen { get; init; }

    /// <summary>The vector from which the shader computes the depth of each vertex. See <see cref="CanvasDepth.ForGraphics"/>.</summary>
    public Vector4 Depth { get; init; }

    /// <summary>The rectangle outside of which nothing is visible: left, bottom, right and top, in canvas units.</summary>
    public Vector4 MaskArea { get; init; }

    /// <summary>The width of the fading edge inside <see cref="MaskArea"/>, in canvas units.</summary>
    public float MaskSoftness { get; init; }

    public Texture? MaskShape { get; init; }
    public float Opacity { get; init; }
}
