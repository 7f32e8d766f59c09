namespace Engine;

/// <summary>The settings with which the shader draws an item on a canvas: its depth, mask and opacity.</summary>
readonly record struct CanvasSettings
{
    /// <summary>The settings for drawing without a mask, at full opacity.</summary>
    public static readonly CanvasSettings Open = new() { MaskMin = new(-1e9f), MaskMax = new(1e9f), Opacity = 1 };

    /// <summary>The transformation from a pixel of the view to a point on the canvas. The shader needs it for the mask.</summary>
    public PixelToCanvas FromScreen { get; init; }

    /// <summary>The vector from which the shader computes the depth of each vertex. See <see cref="CanvasDepth.ForGraphics"/>.</summary>
    public Vector4 Depth { get; init; }

    /// <summary>The lower left corner of the mask's rectangle, in canvas units. Nothing is visible outside of this rectangle.</summary>
    public Vector2 MaskMin { get; init; }

    /// <summary>The upper right corner of the mask's rectangle, in canvas units.</summary>
    public Vector2 MaskMax { get; init; }

    /// <summary>The width of the fading edge inside the mask's rectangle, in canvas units.</summary>
    public float MaskSoftness { get; init; }

    /// <summary>A texture as large as the view, whose red channel clips the item. Null if the mask is only a rectangle.</summary>
    public Texture? MaskShape { get; init; }

    public float Opacity { get; init; }

    /// <summary>Converts the mask's rectangle into the space of a nested canvas. If that canvas is rotated, the result is slightly too large.</summary>
    /// <param name="toWorld">The transformation from the current canvas to the world.</param>
    /// <param name="nestedToWorld">The transformation from the nested canvas to the world.</param>
    public CanvasSettings ForNested(in Matrix4x4 toWorld, in Matrix4x4 nestedToWorld)
    {
        bool hasRectangle = MaskMin != Open.MaskMin || MaskMax != Open.MaskMax;
        if (!hasRectangle || !Matrix4x4.Invert(nestedToWorld, out var toNested))
            return this;
        var between = toWorld * toNested;
        Vector2 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        foreach (var corner in (ReadOnlySpan<Vector2>)[MaskMin, new(MaskMax.X, MaskMin.Y), new(MaskMin.X, MaskMax.Y), MaskMax])
        {
            var point = Vector3.Transform(new Vector3(corner, 0), between).AsVector2();
            min = Vector2.Min(min, point);
            max = Vector2.Max(max, point);
        }
        // Canvases usually have the same scale in both directions, so the x axis is enough.
        float scale = new Vector3(between.M11, between.M12, between.M13).Length();
        return this with { MaskMin = min, MaskMax = max, MaskSoftness = MaskSoftness * scale };
    }
}
