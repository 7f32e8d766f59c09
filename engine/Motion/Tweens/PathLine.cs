namespace Engine;

/// <summary>A line through points that is asked by the share of its length.</summary>
sealed class PathLine
{
    /// <summary>Straight pieces that stand for each bend.</summary>
    const int PiecesPerBend = 16;

    readonly List<Vector3> _pieces = [];

    /// <summary>Length of the line up to each piece.</summary>
    readonly List<float> _lengths = [];

    readonly List<(int Point, int Piece)> _points = [];

    public PathLine(ReadOnlySpan<Vector3> points, PathKind kind)
    {
        int stride = kind == PathKind.CubicBezier ? 3 : 1;
        if (stride == 3 && points.Length > 1 && points.Length % 3 != 1)
            throw new ArgumentException($"A Bezier path has one point and then three for each bend, not {points.Length} in all.", nameof(points));
        for (int i = 0; i < points.Length; i += stride)
        {
            if (i > 0 && kind != PathKind.Linear)
                for (int piece = 1; piece < PiecesPerBend; piece++)
                    Add(PointOn(points, kind, i - stride, piece / (float)PiecesPerBend));
            Add(points[i]);
            _points.Add((i, _pieces.Count - 1));
        }
    }

    public bool IsEmpty => _pieces.Count == 0;
    public float Length => IsEmpty ? 0 : _lengths[^1];

    /// <param name="share">Of the length; beyond the ends the line goes on straight.</param>
    public Vector3 At(float share)
    {
        if (Length == 0)
            return _pieces[^1];
        float along = share * Length;
        int found = _lengths.BinarySearch(along);
        int next = Math.Clamp(found < 0 ? ~found : found, 1, _pieces.Count - 1);
        float span = _lengths[next] - _lengths[next - 1];
        return span > 0 ? Vector3.Lerp(_pieces[next - 1], _pieces[next], (along - _lengths[next - 1]) / span) : _pieces[next];
    }

    /// <summary>How many points of the path lie within that share of its length.</summary>
    public int CountPassed(float share)
    {
        int count = 0;
        while (count < _points.Count && (share >= 1 || _lengths[_points[count].Piece] <= share * Length))
            count++;
        return count;
    }

    /// <summary>Index among the points that the path was made of.</summary>
    public int PointIndex(int passed) => _points[passed].Point;

    void Add(Vector3 point)
    {
        _lengths.Add(IsEmpty ? 0 : _lengths[^1] + Vector3.Distance(_pieces[^1], point));
        _pieces.Add(point);
    }

    static Vector3 PointOn(ReadOnlySpan<Vector3> points, PathKind kind, int from, float t)
    {
        float s = 1 - t;
        if (kind == PathKind.CubicBezier)
            return s * s * s * points[from] + 3 * s * s * t * points[from + 1] + 3 * s * t * t * points[from + 2] + t * t * t * points[from + 3];
        // Beyond the ends, the line goes on as it began.
        var (b, c) = (points[from], points[from + 1]);
        var a = from > 0 ? points[from - 1] : 2 * b - c;
        var d = from + 2 < points.Length ? points[from + 2] : 2 * c - b;
        return .5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * (b - c) + d - a) * t * t * t);
    }
}
