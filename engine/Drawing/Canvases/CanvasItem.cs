namespace Engine;

/// <summary>One entry in a <see cref="CanvasContent"/>: triangles, a renderer or a nested canvas.</summary>
/// <param name="Mask">The index of the mask that clips the item, or -1.</param>
internal readonly record struct CanvasItem(int Mask)
{
    public int FirstVertex { get; init; }
    public int VertexCount { get; init; }
    public Texture? Texture { get; init; }
    public Material? Material { get; init; }

    public Renderer? Renderer { get; init; }
    public float Opacity { get; init; } = 1;

    /// <summary>The renderer's model, or null. Within a model, nearer parts cover farther ones. Otherwise, later items cover earlier ones.</summary>
    public object? Model { get; init; }

    public CanvasContent? Nested { get; init; }
}

/// <summary>A mask in a <see cref="CanvasContent"/>: a rectangle on the canvas and, for masks with a shape, the triangles of the shape.</summary>
/// <param name="Outer">The index of the mask around this one, or -1. <paramref name="Area"/> is clipped to that mask's rectangle, but not to its shape.</param>
internal readonly record struct CanvasMask(int Outer, RectF Area, float Softness)
{
    public int FirstVertex { get; init; }
    public int VertexCount { get; init; }
    public Texture? Texture { get; init; }
}
