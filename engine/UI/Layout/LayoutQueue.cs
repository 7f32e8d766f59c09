namespace Engine;

/// <summary>The rectangles whose branch changed since the last frame. One pass before drawing empties the list.</summary>
internal sealed class LayoutQueue : IDisposable
{
    // Handlers of finished layouts may change things again; whoever does so for ever waits for the next frame.
    const int MostRounds = 8;

    static readonly Comparison<(int Depth, UIRect Rect)> FromTheTop = static (a, b) => a.Depth.CompareTo(b.Depth);

    readonly List<(int Depth, UIRect Rect)> _queue = [], _running = [];
    readonly List<ScrollView> _moving = [];
    bool _isRunning;

    /// <summary>How many branches were laid out in this frame.</summary>
    public int Passes { get; private set; }

    public CanvasTable Canvases { get; } = new();

    public GlyphAtlas Glyphs { get; } = new();

    public ShapeCache Shapes { get; } = new();

    /// <summary>Keeps the content of a scroll view moving until it stands still.</summary>
    public void Move(ScrollView view)
    {
        if (!_moving.Contains(view))
            _moving.Add(view);
    }

    public void Add(UIRect rect)
    {
        rect.IsQueued = true;
        int depth = 0;
        for (var above = rect.Object.Parent; above != null; above = above.Parent)
            depth++;
        _queue.Add((depth, rect));
    }

    /// <summary>Lays out what changed, rebuilds changed graphics and fills their canvases.</summary>
    public void Run()
    {
        Passes = 0;
        // Lists roll on while the game's clock stands still.
        float seconds = MathF.Min(App.Clock.RealDelta, .1f);
        for (int i = _moving.Count - 1; i >= 0 && i < _moving.Count; i--)
            if (!_moving[i].Move(seconds))
                _moving.RemoveAt(i);
        Canvases.FollowCameras();
        Canvases.Changed = false;
        if (Glyphs.Trim() | Shapes.Trim())
            Canvases.MarkAll();
        Settle();
    }

    /// <summary>What changed is ready to be drawn.</summary>
    public void Settle()
    {
        for (int round = 0; round < MostRounds; round++)
        {
            RunLayout();
            if (!Canvases.Fill() && _queue.Count == 0)
                break;
        }
        Canvases.Place();
    }

    /// <summary>Frees what was drawn for the UI.</summary>
    public void Dispose()
    {
        Glyphs.Dispose();
        Shapes.Dispose();
    }

    /// <summary>Only sizes and places.</summary>
    public void RunLayout()
    {
        // A measurement may ask for results while they are being made.
        if (_isRunning)
            return;
        _isRunning = true;
        try
        {
            for (int round = 0; round < MostRounds && _queue.Count > 0; round++)
                RunQueued();
        }
        finally
        {
            _isRunning = false;
            _running.Clear();
        }
    }

    void RunQueued()
    {
        _running.Clear();
        _running.AddRange(_queue);
        _queue.Clear();
        // What lies deeper is often done with what lies above.
        if (_running.Count > 1)
            _running.Sort(FromTheTop);
        foreach (var (_, rect) in _running)
            rect.IsQueued = false;
        foreach (var (_, rect) in _running)
        {
            if (!rect.IsStale || !rect.Object.IsLive)
                continue;
            Passes++;
            // A part that can't be measured stays as it is; the others still find their places.
            Guard.Run(static rect => rect.PlaceByAnchors(), rect);
        }
    }
}
