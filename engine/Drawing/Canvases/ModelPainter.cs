namespace Engine;

/// <summary>Gives smooth edges to models on a canvas where all else has rough ones. Each is drawn apart, which costs only as much as it is large.</summary>
sealed class ModelPainter(GpuDevice device, ShaderValues globals, TargetPool pool) : IDisposable
{
    /// <summary>Sizes of pictures are multiples of this, so that a model finds one in the pool while it moves and grows.</summary>
    const int Step = 64;

    static readonly Material Plain = new(Shader.Sprite) { Name = "Plain picture of a model" };

    readonly DrawList _list = new(device, globals);
    readonly List<RenderTarget> _borrowed = [];

    /// <param name="queue">With the model at its end. Its view looks straight at the window.</param>
    /// <param name="first">Where the model begins.</param>
    /// <param name="bounds">What it covers, in pixels.</param>
    /// <param name="list">Gets the picture.</param>
    /// <param name="place">Where on the canvas that lies.</param>
    public void Draw(DrawQueue queue, int first, in Bounds bounds, DrawList list, int place)
    {
        var view = queue.View.Size;
        // One more pixel for the edge itself.
        var (left, width) = Cut(bounds.Min.X - 1, bounds.Max.X + 1, view.Width);
        var (bottom, height) = Cut(bounds.Min.Y - 1, bounds.Max.Y + 1, view.Height);
        if (width <= 0 || height <= 0)
            return;
        var picture = pool.Borrow(width, height, TargetFormat.Color);
        _borrowed.Add(picture);
        _list.Clear();
        _list.Variant = list.Variant;
        for (int i = first; i < queue.Count; i++)
            _list.Add(queue[i], queue.FlatVertices(queue[i]));
        picture.UseSmooth(device);
        device.UseViewport(new(-left, -bottom, view.Width, view.Height));
        device.Clear(Color.Clear, depth: true);
        _list.Draw();
        picture.MarkSmooth();

        Span<CanvasVertex> corners = stackalloc CanvasVertex[6];
        FlatShapes.Quad(corners, Matrix4x4.Identity, new(left, bottom, width, height), new(0, 0, 1, 1), uint.MaxValue);
        list.Add(new() { Material = Plain, Texture = picture, Instance = new(Matrix4x4.Identity) }, corners, place);
    }

    /// <summary>After the view was drawn.</summary>
    public void Release()
    {
        foreach (var picture in _borrowed)
            picture.Dispose();
        _borrowed.Clear();
    }

    public void Dispose() => _list.Dispose();

    /// <summary>The part of a stretch that is in the view, in whole steps.</summary>
    static (int Start, int Length) Cut(float from, float to, int end)
    {
        int start = (int)Math.Clamp(from, 0, end), length = (int)MathF.Ceiling(Math.Clamp(to, 0, end)) - start;
        return (start, (length + Step - 1) / Step * Step);
    }
}
