namespace Engine;

/// <summary>One entry of a <see cref="CanvasContent"/>: triangles, a renderer or another canvas.</summary>
/// <param name="Mask">Index of the mask that cuts it, or -1.</param>
internal readonly record struct CanvasItem(int Mask)
{
    public int FirstVertex { get; init; }
    public int VertexCount { get; init; }
    public Texture? Texture { get; init; }
    public Material? Material { get; init; }

    public Renderer? Renderer { get; init; }
    public float Opacity { get; init; } = 1;

    /// <summary>What the renderer is a part of. Neighbours with the same one hide each other by their depth.</summary>
    public object? Model { get; init; }

    public CanvasContent? Nested { get; init; }
}

/// <summary>A rectangle on the canvas and, for masks with a shape, the triangles that draw it.</summary>
/// <param name="Outer">Index of the mask around this one, or -1. Its rectangle is part of <paramref name="Area"/> already; its shape isn't.</param>
internal readonly record struct CanvasMask(int Outer, RectF Area, float Softness)
{
    public int FirstVertex { get; init; }
    public int VertexCount { get; init; }
    public Texture? Texture { get; init; }
}
