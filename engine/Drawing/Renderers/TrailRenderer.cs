namespace Engine;

/// <summary>Draws a ribbon along the path that its object has just taken.</summary>
public sealed class TrailRenderer : Renderer, ILateUpdate
{
    readonly Ribbon _ribbon = new();

    // The points of the path in the world and the times at which they were added, the oldest first.
    readonly List<Vector3> _points = [];
    readonly List<float> _born = [];
    float _time;

    public float Seconds { get; set; } = 1;
    public float Width { get; set; } = .1f;

    /// <summary>The colours of the trail, from the object to the trail's end.</summary>
    public Gradient Colors { get; set; } = Color.White;

    public void Clear()
    {
        _points.Clear();
        _born.Clear();
    }

    void ILateUpdate.LateUpdate()
    {
        _time += App.Clock.Delta;
        int gone = 0;
        while (gone < _born.Count && _time - _born[gone] > Seconds)
            gone++;
        _points.RemoveRange(0, gone);
        _born.RemoveRange(0, gone);

        var now = Object.WorldPosition;
        // Points that are very close together would make the ribbon flicker.
        if (_points.Count < 2 || Vector3.Distance(_points[^2], now) > Width / 2)
        {
            _points.Add(now);
            _born.Add(_time);
        }
        else
            (_points[^1], _born[^1]) = (now, _time);
        ForgetBounds();
    }

    /// <summary>Empty, because the trail doesn't move together with its object. <see cref="BoundsAt"/> returns its real bounds.</summary>
    public override Bounds Bounds => Bounds.Empty;

    private protected override Bounds BoundsAt(in Matrix4x4 transform)
    {
        var bounds = Bounds.Empty;
        foreach (var point in _points)
            bounds = bounds.Join(new(point - new Vector3(Width / 2), point + new Vector3(Width / 2)));
        return bounds;
    }

    internal override void Collect(DrawQueue queue)
    {
        Span<Vector3> newestFirst = _points.Count <= 256 ? stackalloc Vector3[_points.Count] : new Vector3[_points.Count];
        for (int i = 0; i < newestFirst.Length; i++)
            newestFirst[i] = _points[^(i + 1)];
        queue.AddFlat(this, _ribbon.Build(queue.View, newestFirst, Width, Colors), null, Object.WorldPosition);
    }

    internal override void Leave()
    {
        base.Leave();
        Clear();
    }
}
