namespace Engine;

/// <summary>Draws models on canvases with antialiasing when the rest of the view has none.</summary>
/// <remarks>Each model is drawn into its own texture, which is only as large as the model and so costs little.</remarks>
sealed class SmoothModelPainter(GpuDevice device, ShaderValues globals, TargetPool pool) : IDisposable
{
    /// <summary>The sizes of textures are rounded up to a multiple of this number of pixels, so that textures from the pool can be reused more often.</summary>
    const int Step = 64;

    static readonly Material Plain = new(Shader.Sprite) { Name = "Plain picture of a model" };

    readonly DrawList _list = new(device, globals);
    readonly List<RenderTarget> _borrowed = [];

    /// <summary>Draws a model into a texture and adds that texture to the draws of the canvas.</summary>
    /// <param name="queue">The queue with the model's items. One unit of the queue's view must be one pixel.</param>
    /// <param name="bounds">The box around the model, in pixels.</param>
    /// <param name="list">The list that gets the finished picture.</param>
    /// <param name="settingsIndex">The index of the canvas settings for the picture, from <see cref="DrawList.AddCanvasSettings"/>.</param>
    public void Draw(DrawQueue queue, in Bounds bounds, DrawList list, int settingsIndex)
    {
        var view = queue.View.Size;
        // The smooth edge needs one more pixel on each side.
        var (left, width) = Cut(bounds.Min.X - 1, bounds.Max.X + 1, view.Width);
        var (bottom, height) = Cut(bounds.Min.Y - 1, bounds.Max.Y + 1, view.Height);
        if (width <= 0 || height <= 0)
            return;
        var picture = pool.Borrow(width, height, TargetFormat.Color);
        _borrowed.Add(picture);
        _list.Clear();
        _list.Variant = list.Variant;
        for (int i = 0; i < queue.Count; i++)
            _list.Add(queue[i], queue.FlatVertices(queue[i]));
        picture.UseSmooth(device);
        // Moves the view so that the part with the model fills the texture.
        device.UseViewport(new(-left, -bottom, view.Width, view.Height));
        device.Clear(Color.Clear, depth: true);
        _list.Draw();

        Span<CanvasVertex> corners = stackalloc CanvasVertex[6];
        FlatShapes.Quad(corners, Matrix4x4.Identity, new(left, bottom, width, height), new(0, 0, 1, 1), uint.MaxValue);
        list.Add(new() { Material = Plain, Texture = picture, Instance = new(Matrix4x4.Identity) }, corners, settingsIndex);
    }

    /// <summary>Returns the textures with the drawn models to the pool. Call this after the view has been drawn.</summary>
    public void Release()
    {
        foreach (var picture in _borrowed)
            picture.Dispose();
        _borrowed.Clear();
    }

    public void Dispose() => _list.Dispose();

    /// <summary>Clips a range of pixels to the view and rounds its length up to a multiple of <see cref="Step"/>.</summary>
    static (int Start, int Length) Cut(float from, float to, int end)
    {
        int start = (int)Math.Clamp(from, 0, end), length = (int)MathF.Ceiling(Math.Clamp(to, 0, end)) - start;
        return (start, (length + Step - 1) / Step * Step);
    }
}
