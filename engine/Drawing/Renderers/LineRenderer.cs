namespace Engine;

/// <summary>Draws a line through points in the object's own space. The line is a flat strip that always faces the camera.</summary>
public sealed class LineRenderer : Renderer
{
    readonly Ribbon _ribbon = new();

    /// <summary>The points in the object's own space. The array can be longer than the line, so that it can be reused.</summary>
    Vector3[] _points = [];

    /// <summary>The same points in the world. Calculated for each view.</summary>
    Vector3[] _worldPoints = [];

    int _count;
    bool _closed;

    /// <summary>The width of the strip in world units. It doesn't depend on the object's scale.</summary>
    public float Width
    {
        get;
        set
        {
            field = value;
            ForgetBounds();
        }
    } = .1f;

    /// <summary>The colours from the first point to the last.</summary>
    public Gradient Colors { get; set; } = Color.White;

    /// <summary>Replaces the line.</summary>
    /// <param name="points">The points in the object's own space. They are copied.</param>
    /// <param name="closed">Whether the line also connects the last point with the first.</param>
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

    /// <remarks>Adds the width as if the object weren't scaled. This is exact enough to decide whether a view shows the line.</remarks>
    public override Bounds Bounds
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
        queue.AddFlat(this, _ribbon.Build(queue.View, _worldPoints.AsSpan(0, _count), Width, Colors, _closed), null, WorldBounds.Center);
    }
}
