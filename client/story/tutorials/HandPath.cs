namespace Corvane.Story;

/// <summary>The path along which the hand of a tutorial moves. Dots show it to the player.</summary>
/// <param name="hand">The parent of the dots. The points of the path are relative to it, in UI units.</param>
sealed class HandPath(SceneObject hand)
{
    /// <summary>The highest number of dots, and their usual distance in UI units. Long paths have larger gaps.</summary>
    const int MostDots = 24;
    const float DotGap = 52;

    readonly List<(HandStop Stop, Vector2 Point)> _stops = [];
    readonly List<ShapeImage> _dots = [];

    /// <summary>The stops that are visible at the moment, and their points on the path.</summary>
    public IReadOnlyList<(HandStop Stop, Vector2 Point)> Stops => _stops;

    /// <summary>The length in UI units. 0 if there is only one stop.</summary>
    public float Length { get; private set; }

    /// <summary>Leads the path from the first to the last of these stops. Leaves out those that are hidden at the moment.</summary>
    public void Update(HandStop[] stops)
    {
        _stops.Clear();
        Length = 0;
        foreach (var stop in stops)
        {
            if (stop.FindPoint() is not { } seen || !hand.Rect.FromScreen(seen, out var point))
                continue;
            if (_stops.Count > 0)
                Length += Vector2.Distance(_stops[^1].Point, point);
            _stops.Add((stop, point));
        }
    }

    /// <summary>Returns the position at a distance from the start, and the index of the last stop up to there. The path must not be empty.</summary>
    public (Vector2 Position, int Passed) At(float distance)
    {
        for (int i = 1; i < _stops.Count; i++)
        {
            Vector2 from = _stops[i - 1].Point, to = _stops[i].Point;
            float step = Vector2.Distance(from, to);
            if (distance < step)
                return (Vector2.Lerp(from, to, distance / step), i - 1);
            distance -= step;
        }
        return (_stops[^1].Point, _stops.Count - 1);
    }

    /// <summary>Distributes the dots evenly over the path. Call this whenever the path has changed.</summary>
    public void PlaceDots()
    {
        int count = Math.Min(MostDots, (int)(Length / DotGap));
        while (_dots.Count < count)
            AddDot();
        for (int i = 0; i < _dots.Count; i++)
        {
            _dots[i].Enabled = i < count;
            if (i < count)
                _dots[i].Rect.Position = At((i + .5f) * Length / count).Position;
        }
    }

    void AddDot()
    {
        // The dots become larger along the path, up to a limit.
        float size = 12 + MathF.Min(10, _dots.Count * .8f);
        var dot = new ShapeImage { Shape = new PlateShape(Palette.White, size / 2) { HasShadow = true }, TakesPointers = false }.Sized(size, size);
        _dots.Add(dot);
        hand.AddChild(dot);
        // The dots are behind the hand.
        dot.Object.SiblingIndex = 0;
    }
}
