namespace Engine;

/// <summary>Clips what is drawn on a canvas to its masks. A mask is a rectangle or a shape.</summary>
/// <remarks>Shaders clip to rectangles directly. Shapes are first drawn into textures that are as large as the view.</remarks>
sealed class MaskPainter(GpuDevice device, ShaderValues globals, TargetPool pool) : IDisposable
{
    static readonly Material Plain = new(Shader.Sprite) { Name = "Plain mask" };

    readonly DrawList _list = new(device, globals);

    /// <summary>The textures with the shapes of the current view's masks.</summary>
    readonly List<RenderTarget> _shapes = [];

    /// <summary>Returns the settings for drawing inside a mask and all masks around it. They can be used until <see cref="Release"/>.</summary>
    /// <param name="content">The canvas that the mask belongs to.</param>
    /// <param name="vertices">The triangles of that canvas.</param>
    /// <param name="index">The index of the mask on the canvas, or -1 for none.</param>
    /// <param name="around">The settings without the masks of this canvas.</param>
    /// <param name="view">The view in which the settings will be used.</param>
    public CanvasSettings SettingsInside(CanvasContent content, CanvasVertices vertices, int index, in CanvasSettings around, in View view)
    {
        if (index < 0)
            return around;
        var mask = content.Masks[index];
        // The masks around this one come first, because they also clip its shape.
        var outer = SettingsInside(content, vertices, mask.Outer, around, view);
        bool hasShape = mask.VertexCount > 0;
        if (!hasShape)
            return ClipTo(mask.Area, mask.Softness, outer);
        // The shape already has a soft edge. The rectangle is one unit larger, so that its own edge doesn't fade the shape as well.
        return ClipTo(mask.Area.Grow(1), mask.Softness, outer) with { MaskShape = DrawShape(content, vertices, mask, outer, view) };
    }

    /// <summary>Releases the textures with the shapes. Call this after the view has been drawn.</summary>
    public void Release()
    {
        foreach (var shape in _shapes)
            shape.Dispose();
        _shapes.Clear();
    }

    public void Dispose() => _list.Dispose();

    /// <summary>Adds a rectangle to the masks in the settings.</summary>
    /// <remarks>Shaders know only one rectangle: the area that all masks share. It has the soft edge of the innermost mask.</remarks>
    static CanvasSettings ClipTo(RectF area, float softness, in CanvasSettings outer) => outer with
    {
        MaskMin = Vector2.Max(area.Min, outer.MaskMin),
        MaskMax = Vector2.Min(area.Max, outer.MaskMax),
        MaskSoftness = softness,
    };

    /// <summary>Draws the shape of a mask, clipped by the masks around it, and returns the texture.</summary>
    Texture DrawShape(CanvasContent content, CanvasVertices vertices, in CanvasMask mask, in CanvasSettings outer, in View view)
    {
        var shape = pool.Borrow(view.Size.Width, view.Size.Height, TargetFormat.Gray);
        _shapes.Add(shape);
        // Only the opacity of the shape matters. The texture stores only red, which equals the opacity if everything is drawn in white.
        const uint white = uint.MaxValue;
        var item = new DrawItem { Material = Plain, Texture = mask.Texture, Instance = new(content.ToWorld, blink: white) };
        _list.Clear();
        _list.AddUploaded(item, vertices.Array, mask.FirstVertex, mask.VertexCount, _list.AddCanvasSettings(outer with { Depth = CanvasDepth.Front }));
        shape.UsePlain(device);
        device.Clear(Color.Clear, depth: false);
        _list.Draw();
        return shape;
    }
}
