namespace Engine;

/// <summary>A ribbon behind a moving object.</summary>
public sealed class TrailRenderer : Renderer, ILateUpdate
{
    readonly Ribbon _ribbon = new();

    // Oldest first.
    readonly List<Vector3> _points = [];
    readonly List<float> _born = [];
    float _time;

    public float Seconds { get; set; } = 1;
    public float Width { get; set; } = .1f;

    /// <summary>From the object to the end of the trail.</summary>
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
        // Close points would only make the ribbon restless.
        if (_points.Count < 2 || Vector3.Distance(_points[^2], now) > Width / 2)
        {
            _points.Add(now);
            _born.Add(_time);
        }
        else
            (_points[^1], _born[^1]) = (now, _time);
        ForgetBounds();
    }

    /// <summary>The trail stays in the world, whatever its object does.</summary>
    private protected override Bounds OwnBounds => Bounds.Empty;

    private protected override Bounds BoundsAt(in Matrix4x4 place)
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
        queue.Add(this, _ribbon.Build(queue.View, newestFirst, Width, Colors), null, Object.WorldPosition);
    }

    internal override void Leave()
    {
        base.Leave();
        Clear();
    }
}
