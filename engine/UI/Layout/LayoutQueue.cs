namespace Engine;

/// <summary>Collects the rectangles that have changed and lays them out once per frame, before drawing.</summary>
internal sealed class LayoutQueue : IDisposable
{
    // Handlers can change the layout again after it has run. After this many rounds, the rest waits for the next frame.
    const int MostRounds = 8;

    static readonly Comparison<(int Depth, UIRect Rect)> FromTheTop = static (a, b) => a.Depth.CompareTo(b.Depth);

    readonly List<(int Depth, UIRect Rect)> _queue = [], _running = [];
    readonly List<ScrollView> _moving = [];
    bool _isRunning;

    /// <summary>How many changed rectangles were laid out since the last <see cref="Run"/> began, each one together with its descendants.</summary>
    public int Passes { get; private set; }

    public CanvasTable Canvases { get; } = new();

    public GlyphAtlas Glyphs { get; } = new();

    public ShapeCache Shapes { get; } = new();

    /// <summary>Moves the content of a scroll view in every frame until it has stopped.</summary>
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

    /// <summary>Prepares the UI for drawing: lays out changed rectangles and rebuilds changed graphics and their canvases. Called once per frame.</summary>
    public void Run()
    {
        Passes = 0;
        // In real time, so that lists also scroll while the game's clock stands still.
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

    /// <summary>Lays out rectangles and rebuilds graphics until nothing changes any more, so that the UI can be drawn.</summary>
    public void Settle()
    {
        for (int round = 0; round < MostRounds; round++)
        {
            RunLayout();
            if (!Canvases.Fill() && _queue.Count == 0)
                break;
        }
        Canvases.UpdateContents();
    }

    /// <summary>Frees the textures of glyphs and shapes.</summary>
    public void Dispose()
    {
        Glyphs.Dispose();
        Shapes.Dispose();
    }

    /// <summary>Computes the sizes and positions of changed rectangles, without rebuilding their graphics.</summary>
    public void RunLayout()
    {
        // Code that is called during the layout may read its results and so call this method again, which must not start a second run.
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
        // Ancestors first, because their layout often includes their descendants.
        if (_running.Count > 1)
            _running.Sort(FromTheTop);
        foreach (var (_, rect) in _running)
            rect.IsQueued = false;
        foreach (var (_, rect) in _running)
        {
            if (!rect.IsStale || !rect.Object.IsLive)
                continue;
            Passes++;
            // A rectangle that can't be measured stays as it is. The others are still laid out.
            Guard.Run(static rect => rect.PlaceByAnchors(), rect);
        }
    }
}
