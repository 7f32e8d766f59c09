namespace Engine;

/// <summary>Draws a line through points in the object's own space. The line is a flat strip that always faces the camera.</summary>
public sealed class LineRenderer : Renderer
{
    readonly Ribbon _ribbon = new();
    Vector3[] _points = [], _worldPoints = [];
    int _count;
    bool _closed;

    public void SetPoints(ReadOnlySpan<Vector3> points, bool closed = false)
    {
        if (_points.Length < points.Length)
        {
            _points = new Vector3[points.Length];
            _worldPoints = new Vector3[points.Length];
        }
        points.CopyTo(_points);
        _count = points.Length;
        _closed = closed;
        ForgetBounds();
    }

    public float Width { get; set; } = .1f;
    public Gradient Colors { get; set; } = Color.White;

    private protected override Bounds OwnBounds
    {
        get
        {
            var bounds = Bounds.Empty;
            foreach (var point in _points.AsSpan(0, _count))
                bounds = bounds.Join(new(point - new Vector3(Width / 2), point + new Vector3(Width / 2)));
            return bounds;
        }
    }

    internal override void Collect(DrawQueue queue)
    {
        ref readonly var toWorld = ref Object.LocalToWorld;
        for (int i = 0; i < _count; i++)
            _worldPoints[i] = Vector3.Transform(_points[i], toWorld);
        queue.Add(this, _ribbon.Build(queue.View, _worldPoints.AsSpan(0, _count), Width, Colors, _closed), null, WorldBounds.Center);
    }
}
