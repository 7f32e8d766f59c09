namespace Corvane.Story;

/// <summary>The path along which the hand of a tutorial moves. Dots show it to the player.</summary>
/// <param name="hand">The parent of the dots. The points of the path are relative to it, in UI units.</param>
sealed class HandPath(SceneObject hand)
{
    /// <summary>The highest number of dots, and their usual distance in UI units. Long paths have larger gaps.</summary>
    const int MostDots = 24;
    const float DotGap = 52;

    readonly List<Vector2> _points = [];
    readonly List<ShapeImage> _dots = [];

    public IReadOnlyList<Vector2> Points => _points;

    public float Length { get; private set; }

    public void Clear()
    {
        _points.Clear();
        Length = 0;
    }

    public void Add(Vector2 point)
    {
        if (_points.Count > 0)
            Length += Vector2.Distance(_points[^1], point);
        _points.Add(point);
    }

    /// <summary>Returns the position at a distance from the start, and the index of the last point up to there. The path must not be empty.</summary>
    public (Vector2 Position, int Passed) At(float distance)
    {
        for (int i = 1; i < _points.Count; i++)
        {
            float step = Vector2.Distance(_points[i - 1], _points[i]);
            if (distance < step)
                return (Vector2.Lerp(_points[i - 1], _points[i], distance / step), i - 1);
            distance -= step;
        }
        return (_points[^1], _points.Count - 1);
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
        var dot = new ShapeImage
        {
            Shape = new PlateShape(Palette.White, size / 2) { HasShadow = true },
            TakesPointers = false,
            Rect = { Size = new(size) }
        };
        _dots.Add(dot);
        hand.AddChild(dot);
        // The dots are behind the hand.
        dot.Object.SiblingIndex = 0;
    }
}
