namespace Engine;

/// <summary>A path through points. Positions on it are given as a share of its length.</summary>
sealed class PathLine
{
    /// <summary>How many straight pieces replace the curve between two points.</summary>
    const int PiecesPerBend = 16;

    /// <summary>The ends of the straight pieces that replace the path.</summary>
    readonly Vector3[] _samples;

    /// <summary>The distance along the path from its start to each entry in <see cref="_samples"/>.</summary>
    readonly float[] _lengths;

    /// <summary>The number of entries for each path point in the constructor's list, which may also contain control points.</summary>
    readonly int _entriesPerPoint;

    /// <summary>The number of straight pieces from one path point to the next.</summary>
    readonly int _piecesPerPoint;

    public PathLine(ReadOnlySpan<Vector3> points, PathKind kind)
    {
        _entriesPerPoint = kind == PathKind.CubicBezier ? 3 : 1;
        _piecesPerPoint = kind == PathKind.Linear ? 1 : PiecesPerBend;
        if (kind == PathKind.CubicBezier && !points.IsEmpty && points.Length % 3 != 1)
            throw new ArgumentException($"A Bezier path needs one point and then three for each curve, but there are {points.Length} points.", nameof(points));
        _samples = points.IsEmpty ? [] : new Vector3[(points.Length - 1) / _entriesPerPoint * _piecesPerPoint + 1];
        _lengths = new float[_samples.Length];
        for (int i = 0; i < _samples.Length; i++)
        {
            int from = i / _piecesPerPoint * _entriesPerPoint;
            int step = i % _piecesPerPoint;
            _samples[i] = step == 0 ? points[from] : PointOn(points, kind, from, step / (float)_piecesPerPoint);
            if (i > 0)
                _lengths[i] = _lengths[i - 1] + Vector3.Distance(_samples[i - 1], _samples[i]);
        }
    }

    public bool IsEmpty => _samples.Length == 0;
    public float Length => IsEmpty ? 0 : _lengths[^1];

    /// <summary>Returns a position on the path, which must not be empty. If its length is 0, this is its last point.</summary>
    /// <param name="share">The distance from the start, as a share of the length. Below 0 and above 1, the path continues in a straight line.</param>
    public Vector3 At(float share)
    {
        if (Length == 0)
            return _samples[^1];
        float along = share * Length;
        int found = Array.BinarySearch(_lengths, along);
        int next = Math.Clamp(found < 0 ? ~found : found, 1, _samples.Length - 1);
        float span = _lengths[next] - _lengths[next - 1];
        return span > 0 ? Vector3.Lerp(_samples[next - 1], _samples[next], (along - _lengths[next - 1]) / span) : _samples[next];
    }

    /// <summary>Returns how many points an object has reached after the given share of the path. Control points don't count.</summary>
    public int CountPassed(float share)
    {
        int count = 0;
        while (count * _piecesPerPoint < _samples.Length && IsPassed(_lengths[count * _piecesPerPoint]))
            count++;
        return count;

        // At the end, all points are passed, even if a rounding error makes the distance a little too short.
        bool IsPassed(float distance) => share >= 1 || distance <= share * Length;
    }

    /// <summary>Converts the index of a point on the path to its index in the constructor's list, which may also contain control points.</summary>
    public int PointIndex(int pathPoint) => pathPoint * _entriesPerPoint;

    /// <summary>Returns a position between two points of a curve.</summary>
    /// <param name="points">The constructor's list.</param>
    /// <param name="kind">The kind of curve.</param>
    /// <param name="from">The index of the first of the two points.</param>
    /// <param name="t">The progress from the first point to the second, from 0 to 1.</param>
    static Vector3 PointOn(ReadOnlySpan<Vector3> points, PathKind kind, int from, float t)
    {
        float s = 1 - t;
        if (kind == PathKind.CubicBezier)
            return s * s * s * points[from] + 3 * s * s * t * points[from + 1] + 3 * s * t * t * points[from + 2] + t * t * t * points[from + 3];
        // A Catmull-Rom spline: the direction at each point is that from the point before it to the point after it.
        // At both ends, the missing neighbour is replaced by a point that continues the path in a straight line.
        var (b, c) = (points[from], points[from + 1]);
        var a = from > 0 ? points[from - 1] : 2 * b - c;
        var d = from + 2 < points.Length ? points[from + 2] : 2 * c - b;
        return .5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * (b - c) + d - a) * t * t * t);
    }
}
