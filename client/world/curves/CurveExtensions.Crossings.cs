namespace Corvane.World;

// Finds the points where curves cross each other, and cuts curves there.
public static partial class CurveExtensions
{
    /// <summary>The maximum distance between two segments that cross, in world units. If one is further above the other, they don't cross.</summary>
    const float Touching = .1f;

    /// <summary>Returns whether two segments cross, and the crossing as a point of the first one. Parallel segments never cross.</summary>
    public static bool IntersectionOfTwoSegments(Vector3 a1, Vector3 a2, Vector3 b1, Vector3 b2, out Vector3 result)
    {
        result = default;
        Vector3 a = a2 - a1, b = b2 - b1, between = a1 - b1;
        // Floats aren't precise enough for long segments that are almost parallel.
        double squareB = PreciseDot(b, b), dotAB = PreciseDot(b, a), determinant = squareB * PreciseDot(a, a) - dotAB * dotAB;
        if (squareB < float.Epsilon || Math.Abs(determinant) < float.Epsilon)
            return false;
        // The positions of the crossing on both segments: 0 at the start, 1 at the end.
        double dotB = PreciseDot(between, b);
        double onA = (dotB * dotAB - squareB * PreciseDot(between, a)) / determinant;
        double onB = (dotB + dotAB * onA) / squareB;
        if (onA is < 0 or > 1 || onB is < 0 or > 1)
            return false;
        result = a1 + a * (float)onA;
        return Vector3.Distance(b1 + b * (float)onB, result) < Touching;
    }

    /// <summary>Returns the point where two infinite lines cross. Null if they are parallel or pass above one another.</summary>
    public static Vector3? IntersectionOfTwoLines(Vector3 a, Vector3 alongA, Vector3 b, Vector3 alongB)
    {
        const float Parallel = .0001f;
        var normal = Vector3.Cross(alongA, alongB);
        float square = normal.LengthSquared();
        if (square <= Parallel || MathF.Abs(Vector3.Dot(b - a, normal)) >= Parallel)
            return null;
        return a + alongA * (Vector3.Dot(Vector3.Cross(b - a, alongB), normal) / square);
    }

    /// <summary>Returns whether a segment crosses the curve, and the curve's parameter there. Without a crossing, it is NaN.</summary>
    /// <remarks>The curve is approximated by straight pieces of about one world unit.</remarks>
    public static bool Intersection(this ICurve curve, Vector3 p1, Vector3 p2, out float resultT)
    {
        resultT = float.NaN;
        foreach (var (from, to) in curve.IterateChords(1))
            if (IntersectionOfTwoSegments(p1, p2, curve[from], curve[to], out var meeting))
            {
                resultT = curve.Refine(meeting, from, to);
                return true;
            }
        return false;
    }

    /// <summary>Finds the first crossing with another curve, and its parameter on this one. Without a crossing, it is 0.</summary>
    /// <remarks>The step is the length of the straight pieces that approximate this curve, in world units.</remarks>
    public static bool FirstIntersection(this ICurve curve, ICurve second, float step, out float resultT)
    {
        foreach (float cut in curve.IterateCuts([second], step))
        {
            resultT = cut;
            return true;
        }
        resultT = 0;
        return false;
    }

    /// <summary>Tries several curves in their order, and finds the crossing with the first one that crosses this curve. It isn't always the nearest.</summary>
    /// <inheritdoc cref="FirstIntersection(ICurve, ICurve, float, out float)"/>
    public static bool FirstIntersection(this ICurve curve, IEnumerable<ICurve> curves, float step, out float resultT)
    {
        foreach (var other in curves)
            if (!other.Equals(curve) && curve.FirstIntersection(other, step, out resultT))
                return true;
        resultT = 0;
        return false;
    }

    /// <summary>Cuts the curve wherever another one crosses it, and returns the pieces. Returns the curve itself if there is no crossing.</summary>
    public static IEnumerable<ICurve> Intersection(this ICurve curve, ICurve second, float step) => curve.Intersection([second], step);

    /// <inheritdoc cref="Intersection(ICurve, ICurve, float)"/>
    public static IEnumerable<ICurve> Intersection(this ICurve curve, IReadOnlyList<ICurve> curves, float step)
    {
        float from = 0;
        foreach (float cut in curve.IterateCuts(curves, step))
        {
            // Two neighbouring pieces can both find a crossing at their common end.
            if (cut - from < .001f)
                continue;
            yield return new RangeCurve(from, cut, curve);
            from = cut;
        }
        yield return from > 0 ? new RangeCurve(from, 1, curve) : curve;
    }

    /// <summary>Removes loops: where the line crosses itself, moves the points of the loop onto a straight line.</summary>
    public static void RemoveLoopFromCurves(IList<Vector3> points)
    {
        int first = 1;
        while (first < points.Count)
        {
            int end = FindLoopEnd(points, first);
            if (end < 0)
            {
                first++;
                continue;
            }
            Vector3 from = points[first - 1], to = points[end];
            for (int i = first; i < end; i++)
                points[i] = Vector3.Lerp(from, to, (i - first + 1) / (float)(end - first + 1));
            first = end;
        }
    }

    /// <summary>Returns the end of the next segment that crosses the one with the end <paramref name="first"/>, or -1.</summary>
    static int FindLoopEnd(IList<Vector3> points, int first)
    {
        // The next segment always touches this one, so the search begins after it.
        for (int end = first + 2; end < points.Count; end++)
            if (IntersectionOfTwoSegments(points[first - 1], points[first], points[end - 1], points[end], out _))
                return end;
        return -1;
    }

    static IEnumerable<(float from, float to)> IterateChords(this ICurve curve, float step)
    {
        float before = 0;
        foreach (float t in curve.IterateT(step, 0, 1))
        {
            yield return (before, t);
            before = t;
        }
    }

    /// <summary>Returns the parameters at which other curves cross this one, in ascending order.</summary>
    static IEnumerable<float> IterateCuts(this ICurve curve, IReadOnlyList<ICurve> curves, float step)
    {
        var cuts = new List<float>();
        foreach (var (from, to) in curve.IterateChords(step))
        {
            cuts.Clear();
            foreach (var other in curves)
                if (other != curve && other.Intersection(curve[from], curve[to], out float t))
                    cuts.Add(curve.Refine(other[t], from, to));
            cuts.Sort();
            foreach (float cut in cuts)
                yield return cut;
        }
    }

    /// <summary>Returns the parameter between two others at which the curve is nearest to a crossing of its straight pieces.</summary>
    static float Refine(this ICurve curve, Vector3 crossing, float from, float to) => curve.NearInRange(crossing, from, to, steps: 5, depth: 1);

    static double PreciseDot(Vector3 a, Vector3 b) => (double)a.X * b.X + (double)a.Y * b.Y + (double)a.Z * b.Z;
}
