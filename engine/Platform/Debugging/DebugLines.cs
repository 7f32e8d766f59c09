namespace Engine;

/// <summary>Draws lines between points in the world for developers, as the main camera sees them. The lines are on top of everything.</summary>
sealed class DebugLines : IDisposable
{
    const float Width = 2;

    readonly record struct Line(Vector3 From, Vector3 To, uint Color, double Until);

    readonly List<Line> _lines = [];
    readonly CanvasContent _content = new() { Space = CanvasSpace.Screen, SortingOrder = int.MaxValue - 1 };
    bool _isShown;

    public void Add(Vector3 from, Vector3 to, Color color, float seconds) => _lines.Add(new(from, to, CanvasVertex.Pack(color), App.Clock.Now + seconds));

    public void Update()
    {
        if (_lines.Count > 0 || _isShown)
            Redraw();
    }

    void Redraw()
    {
        _content.Clear();
        if (App.Graphics.MainCamera is { } camera)
            foreach (var line in _lines)
                Draw(camera, line);
        double now = App.Clock.Now;
        _lines.RemoveAll(line => line.Until <= now);

        bool shows = _content.Items.Length > 0;
        if (shows && !_isShown)
            App.Graphics.Canvases.Add(_content);
        if (!shows && _isShown)
            App.Graphics.Canvases.Remove(_content);
        _isShown = shows;
    }

    public void Dispose() => _content.Dispose();

    void Draw(Camera camera, in Line line)
    {
        Vector3 from = camera.WorldToScreen(line.From), to = camera.WorldToScreen(line.To);
        // If one end is behind the camera, the line would point in the wrong direction, so it isn't drawn.
        if (from.Z <= 0 || to.Z <= 0)
            return;
        var offset = (to - from).AsVector2();
        if (offset.LengthSquared() < .01f)
            return;
        var side = Vector2.Normalize(new(-offset.Y, offset.X)) * Width / 2;
        uint color = line.Color;
        CanvasVertex a = At(from, side), b = At(from, -side), c = At(to, side), d = At(to, -side);
        _content.Add([a, c, b, b, c, d]);

        CanvasVertex At(Vector3 point, Vector2 aside) => new(new(point.AsVector2() + aside, 0), default, color);
    }
}
