namespace Engine;

/// <summary>Applies masks to what is drawn on a canvas. A mask is a rectangle or a shape, and clips everything inside it.</summary>
/// <remarks>Shaders clip with rectangles directly. Shapes are first drawn into textures that are as large as the view.</remarks>
sealed class MaskPainter(GpuDevice device, ShaderValues globals, TargetPool pool) : IDisposable
{
    static readonly Material Plain = new(Shader.Sprite) { Name = "Plain mask" };

    readonly DrawList _list = new(device, globals);
    readonly List<RenderTarget> _borrowed = [];

    /// <summary>Returns the settings for drawing inside a mask and all masks around it. They can be used until <see cref="Release"/>.</summary>
    /// <param name="content">The canvas that the mask belongs to.</param>
    /// <param name="vertices">The triangles of that canvas.</param>
    /// <param name="index">The index of the mask on the canvas, or -1 for none.</param>
    /// <param name="around">The settings without the masks of this canvas.</param>
    /// <param name="view">The view in which the settings will be used.</param>
    public CanvasSettings Use(CanvasContent content, CanvasVertices vertices, int index, in CanvasSettings around, in View view)
    {
        if (index < 0)
            return around;
        var mask = content.Masks[index];
        bool hasShape = mask.VertexCount > 0;
        var outer = Use(content, vertices, mask.Outer, around, view);
        // The shape already has a soft edge. The rectangle is one unit larger, so that its own soft edge doesn't fade the shape as well.
        var area = hasShape ? mask.Area.Grow(1) : mask.Area;
        return outer with
        {
            MaskMin = Vector2.Max(area.Min, outer.MaskMin),
            MaskMax = Vector2.Min(area.Max, outer.MaskMax),
            MaskSoftness = mask.Softness,
            MaskShape = hasShape ? DrawShape(content, vertices, mask, outer, view) : outer.MaskShape,
        };
    }

    /// <summary>Draws the shape of a mask, clipped by the masks around it, and returns the texture.</summary>
    Texture DrawShape(CanvasContent content, CanvasVertices vertices, in CanvasMask mask, in CanvasSettings outer, in View view)
    {
        var target = pool.Borrow(view.Size.Width, view.Size.Height, TargetFormat.Gray);
        _borrowed.Add(target);
        _list.Clear();
        // The shape is drawn in white, because only its opacity matters.
        _list.Add(new() { Material = Plain, Texture = mask.Texture, Instance = new(content.ToWorld, blink: uint.MaxValue) },
            vertices.Array, mask.FirstVertex, mask.VertexCount, _list.AddCanvasSettings(outer with { Depth = new(0, 0, 0, -1) }));
        target.UsePlain(device);
        device.Clear(Color.Clear, depth: false);
        _list.Draw();
        return target;
    }

    /// <summary>Releases the mask textures. Call this after the view has been drawn.</summary>
    public void Release()
    {
        foreach (var target in _borrowed)
            target.Dispose();
        _borrowed.Clear();
    }

    public void Dispose() => _list.Dispose();
}
