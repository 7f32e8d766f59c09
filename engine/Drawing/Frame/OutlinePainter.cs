namespace Engine;

/// <summary>Draws the outlines of <see cref="RenderGroup"/>s over a finished view. They are visible even where other objects hide the group.</summary>
sealed class OutlinePainter(ViewPainter painter, Graphics graphics) : IDisposable
{
    static readonly ShaderValueName Width = "_Width";

    readonly Material _line = new(Shader.BuiltIn("Outline")) { Name = "Outline" };
    readonly DrawQueue _queue = new(graphics.Globals);
    readonly DrawList _list = new(painter.Device, graphics.Globals) { Variant = ShaderVariant.ShapeOnly };

    /// <summary>Draws the outlines of all groups that have one.</summary>
    /// <param name="view">The view that has been drawn.</param>
    /// <param name="target">The render target with the picture of that view.</param>
    /// <param name="isSmooth">Whether the picture has antialiasing.</param>
    public void Draw(in View view, RenderTarget target, bool isSmooth)
    {
        var groups = graphics.Outlines;
        for (int i = 0; i < groups.Count; i++)
            if (IsFirstOfItsWidth(groups, i))
                Draw(view, groups[i].OutlineWidth, target, isSmooth);
    }

    public void Dispose() => _list.Dispose();

    static bool IsFirstOfItsWidth(List<RenderGroup> groups, int index)
    {
        for (int i = 0; i < index; i++)
            if (groups[i].OutlineWidth == groups[index].OutlineWidth)
                return false;
        return true;
    }

    /// <summary>Draws the outlines of all groups whose lines have the given width in pixels.</summary>
    void Draw(in View view, float width, RenderTarget target, bool isSmooth)
    {
        _queue.Begin(view);
        _list.Clear();
        foreach (var group in graphics.Outlines)
            if (group.OutlineWidth == width)
                Add(view, group);
        if (_queue.Count == 0)
            return;
        using var shapes = painter.Pool.Borrow(view.Size.Width, view.Size.Height, TargetFormat.ColorDepth);
        shapes.UsePlain(painter.Device);
        painter.Device.Clear(Color.Clear, depth: true);
        painter.SetView(view);
        _list.Draw();
        _line.Values.Set(Width, width);
        painter.Use(target, keepsPicture: true, isSmooth);
        painter.Pictures.Copy(shapes, view.Size, _line);
    }

    void Add(in View view, RenderGroup group)
    {
        uint color = CanvasVertex.Pack(group.OutlineColor);
        foreach (var renderer in group.Renderers)
        {
            if (!renderer.IsRunning || renderer.WorldIndex < 0 || renderer.Group != group || renderer.IgnoresGroup || !view.Sees(renderer))
                continue;
            int first = _queue.Count;
            renderer.Collect(_queue);
            for (int i = first; i < _queue.Count; i++)
            {
                var item = _queue[i];
                _list.Add(item with { Instance = item.Instance.WithBlink(color) }, _queue.FlatVertices(item));
            }
        }
    }
}
