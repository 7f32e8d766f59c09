namespace Engine;

/// <summary>Draws the shapes of masks into textures that are as large as the view. Shaders use these textures to clip the canvas.</summary>
sealed class MaskPainter(GpuDevice device, ShaderValues globals, TargetPool pool) : IDisposable
{
    static readonly Material Plain = new(Shader.Sprite) { Name = "Plain mask" };

    readonly DrawList _list = new(device, globals);
    readonly List<RenderTarget> _borrowed = [];

    /// <summary>Draws the shape of a mask and returns the texture. It can be used until <see cref="Release"/>.</summary>
    /// <param name="content">The canvas that the mask belongs to.</param>
    /// <param name="vertices">The triangles of that canvas.</param>
    /// <param name="mask">The mask, which must have a shape.</param>
    /// <param name="settings">The settings without this mask. They can contain an outer mask, which clips the shape of this one.</param>
    /// <param name="view">The view in which the texture will be used.</param>
    public Texture Draw(CanvasContent content, CanvasVertices vertices, in CanvasMask mask, in CanvasSettings settings, in View view)
    {
        var target = pool.Borrow(view.Size.Width, view.Size.Height, TargetFormat.Gray);
        _borrowed.Add(target);
        _list.Clear();
        // The shape is drawn in white, because only its opacity matters.
        _list.Add(new() { Material = Plain, Texture = mask.Texture, Instance = new(content.ToWorld, blink: uint.MaxValue) },
            vertices.Array, mask.FirstVertex, mask.VertexCount, _list.AddCanvasSettings(settings with { Depth = new(0, 0, 0, -1) }));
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
