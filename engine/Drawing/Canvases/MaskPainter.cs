namespace Engine;

/// <summary>Draws the shapes of masks, as large as the view, for shaders to look up.</summary>
sealed class MaskPainter(GpuDevice device, ShaderValues globals, TargetPool pool) : IDisposable
{
    static readonly Material Plain = new(Shader.Sprite) { Name = "Plain mask" };

    readonly DrawList _list = new(device, globals);
    readonly List<RenderTarget> _borrowed = [];

    /// <param name="content">The canvas.</param>
    /// <param name="vertices">Its triangles.</param>
    /// <param name="mask">One with a shape.</param>
    /// <param name="place">Inside the masks around it, whose shapes cut this one.</param>
    /// <param name="view">For which the shape is drawn.</param>
    public Texture Draw(CanvasContent content, CanvasVertices vertices, in CanvasMask mask, in CanvasPlace place, in View view)
    {
        var target = pool.Borrow(view.Size.Width, view.Size.Height, TargetFormat.Gray);
        _borrowed.Add(target);
        _list.Clear();
        // White, whatever the colour of the graphic: only its opacity counts.
        _list.Add(new() { Material = Plain, Texture = mask.Texture, Instance = new(content.ToWorld, blink: uint.MaxValue) },
            vertices.Array, mask.FirstVertex, mask.VertexCount, _list.AddPlace(place with { Depth = new(0, 0, 0, -1) }));
        target.UsePlain(device);
        device.Clear(Color.Clear, depth: false);
        _list.Draw();
        return target;
    }

    /// <summary>After the view was drawn.</summary>
    public void Release()
    {
        foreach (var target in _borrowed)
            target.Dispose();
        _borrowed.Clear();
    }

    public void Dispose() => _list.Dispose();
}
