namespace Engine;

/// <summary>Draws the outlines of <see cref="RenderGroup"/>s over a finished view. They are visible even where other objects hide the group.</summary>
/// <remarks>The groups are first drawn alone, each filled with the colour of its line. A shader then draws lines around these shapes.</remarks>
sealed class OutlinePainter(ViewPainter painter, Graphics graphics) : IDisposable
{
    static readonly ShaderValueName Width = "_Width";

    /// <summary>The material that draws the lines around shapes.</summary>
    readonly Material _line = new(Shader.BuiltIn("Outline")) { Name = "Outline" };

    /// <summary>What the renderers of the groups draw, in their own colours.</summary>
    readonly DrawQueue _queue = new(graphics.Globals);

    /// <summary>The same items, filled with the colours of the lines.</summary>
    readonly DrawList _shapes = new(painter.Device, graphics.Globals) { Variant = ShaderVariant.ShapeOnly };

    readonly List<float> _widths = [];

    /// <summary>Draws the outlines of all groups that have one. Groups with lines of the same width are drawn together.</summary>
    /// <param name="view">The view that has been drawn.</param>
    /// <param name="target">The render target with the picture of that view.</param>
    /// <param name="isSmooth">Whether the picture has antialiasing.</param>
    public void Draw(in View view, RenderTarget target, bool isSmooth)
    {
        _widths.Clear();
        foreach (var group in graphics.Outlines)
            if (!_widths.Contains(group.OutlineWidth))
                _widths.Add(group.OutlineWidth);
        foreach (float width in _widths)
        {
            CollectShapes(view, width);
            if (_queue.Count > 0)
                DrawLines(view, width, target, isSmooth);
        }
    }

    public void Dispose() => _shapes.Dispose();

    /// <summary>Collects the shapes of all groups whose lines have the given width in pixels.</summary>
    void CollectShapes(in View view, float width)
    {
        _queue.Begin(view);
        _shapes.Clear();
        foreach (var group in graphics.Outlines)
            if (group.OutlineWidth == width)
                AddShapes(view, group);
    }

    void AddShapes(in View view, RenderGroup group)
    {
        int first = _queue.Count;
        foreach (var renderer in group.Renderers)
            if (HasOutline(renderer, group) && view.Sees(renderer))
                renderer.Collect(_queue);
        // The blink colour covers the item's own colours.
        uint color = CanvasVertex.Pack(group.OutlineColor);
        for (int i = first; i < _queue.Count; i++)
        {
            var item = _queue[i];
            _shapes.Add(item with { Instance = item.Instance.WithBlink(color) }, _queue.FlatVertices(item));
        }
    }

    /// <summary>Returns whether a renderer on or below a group's object is part of the group's outline.</summary>
    static bool HasOutline(Renderer renderer, RenderGroup group)
    {
        // The list of the world contains all renderers that are running, except for those on canvases.
        bool isInWorld = renderer.WorldIndex >= 0;
        // The renderer can belong to another group inside this one.
        bool isMember = renderer.Group == group && !renderer.IgnoresGroup;
        return isInWorld && isMember;
    }

    /// <summary>Draws the collected shapes into a texture, and the lines around them into the target.</summary>
    void DrawLines(in View view, float width, RenderTarget target, bool isSmooth)
    {
        using var texture = painter.Pool.Borrow(view.Size.Width, view.Size.Height, TargetFormat.ColorDepth);
        texture.UsePlain(painter.Device);
        painter.Device.Clear(Color.Clear, depth: true);
        painter.SetView(view);
        _shapes.Draw();
        _line.Values.Set(Width, width);
        painter.Use(target, keepsPicture: true, isSmooth);
        painter.Pictures.Copy(texture, view.Size, _line);
    }
}
