namespace Corvane.World;

// Where lines cross each other, and what is left when they are cut there.
public static partial class CurveExtensions
{
    /// <summary>Lines that pass over each other don't meet.</summary>
    const float Touching = .1f;

    /// <summary>Segments that lie side by side never meet.</summary>
    /// <param name="a1">Where the first one begins.</param>
    /// <param name="a2">Where it ends.</param>
    /// <param name="b1">Where the second one begins.</param>
    /// <param name="b2">Where it ends.</param>
    /// <param name="result">The point on the first one.</param>
    public static bool IntersectionOfTwoSegments(Vector3 a1, Vector3 a2, Vector3 b1, Vector3 b2, out Vector3 result)
    {
        result = default;
        Vector3 a = a2 - a1, b = b2 - b1, between = a1 - b1;
        // Long segments that are almost parallel need more digits than their points have.
        double squareB = PreciseDot(b, b), both = PreciseDot(b, a), depth = squareB * PreciseDot(a, a) - both * both;
        if (squareB < float.Epsilon || Math.Abs(depth) < float.Epsilon)
            return false;
        double along = PreciseDot(between, b);
        double onA = (along * both - squareB * PreciseDot(between, a)) / depth, onB = (along + both * onA) / squareB;
        if (onA is < 0 or > 1 || onB is < 0 or > 1)
            return false;
        result = a1 + a * (float)onA;
        return Vector3.Distance(b1 + b * (float)onB, result) < Touching;
    }

    /// <summary>Lines without ends. None when they run side by side or pass over each other.</summary>
    public static Vector3? MeetingOfTwoLines(Vector3 a, Vector3 alongA, Vector3 b, Vector3 alongB)
    {
        const float Parallel = .0001f;
        var normal = Vector3.Cross(alongA, alongB);
        float square = normal.LengthSquared();
        if (square <= Parallel || MathF.Abs(Vector3.Dot(b - a, normal)) >= Parallel)
            return null;
        return a + alongA * (Vector3.Dot(Vector3.Cross(b - a, alongB), normal) / square);
    }

    /// <summary>Whether a segment crosses the curve.</summary>
    /// <param name="curve">Taken in pieces of about one unit.</param>
    /// <param name="p1">Where the segment begins.</param>
    /// <param name="p2">Where it ends.</param>
    /// <param name="resultT">Where on the curve, or not a number.</param>
    public static bool Intersection(this ICurve curve, Vector3 p1, Vector3 p2, out float resultT)
    {
        resultT = float.NaN;
        foreach (var (from, to) in curve.IterateChords(1))
            if (IntersectionOfTwoSegments(p1, p2, curve[from], curve[to], out var meeting))
            {
                resultT = curve.NearInRange(meeting, from, to, steps: 5, depth: 1);
                return true;
            }
        return false;
    }

    /// <param name="curve">Followed from its start.</param>
    /// <param name="second">What it may cross.</param>
    /// <param name="step">How long the pieces are that are looked at.</param>
    /// <param name="resultT">Where on the first curve, or 0.</param>
    public static bool FirstIntersection(this ICurve curve, ICurve second, float step, out float resultT)
    {
        resultT = curve.IterateCuts([second], step).Select(cut => (float?)cut).FirstOrDefault() ?? -1;
        bool found = resultT >= 0;
        resultT = MathF.Max(resultT, 0);
        return found;
    }

    /// <summary>The first of the others that it crosses counts, not the nearest one.</summary>
    /// <inheritdoc cref="FirstIntersection(ICurve, ICurve, float, out float)"/>
    public static bool FirstIntersection(this ICurve curve, IEnumerable<ICurve> curves, float step, out float resultT)
    {
        foreach (var other in curves)
            if (!other.Equals(curve) && curve.FirstIntersection(other, step, out resultT))
                return true;
        resultT = 0;
        return false;
    }

    /// <summary>The pieces between the crossings; the curve itself when there are none.</summary>
    public static IEnumerable<ICurve> Intersection(this ICurve curve, ICurve second, float step) => curve.Intersection([second], step);

    /// <inheritdoc cref="Intersection(ICurve, ICurve, float)"/>
    public static IEnumerable<ICurve> Intersection(this ICurve curve, IReadOnlyList<ICurve> curves, float step)
    {
        float from = 0;
        foreach (float cut in curve.IterateCuts(curves, step))
        {
            // At the border between two of the pieces that are looked at, both find the same crossing.
            if (cut - from < .001f)
                continue;
            yield return new RangeCurve(from, cut, curve);
            from = cut;
        }
        yield return from > 0 ? new RangeCurve(from, 1, curve) : curve;
    }

    /// <summary>Where a line crosses itself, it goes straight on instead.</summary>
    public static void RemoveLoopFromCurves(IList<Vector3> points)
    {
        for (int i = 1; i < points.Count; i++)
            for (int j = i + 2; j < points.Count; j++)
                if (IntersectionOfTwoSegments(points[i - 1], points[i], points[j - 1], points[j], out _))
                {
                    Vector3 from = points[i - 1], to = points[j];
                    for (int k = i; k < j; k++)
                        points[k] = Vector3.Lerp(from, to, (k - i + 1) / (float)(j - i + 1));
                    i = j;
                    // Neighbours always touch.
                    j = i + 1;
                }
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

    /// <summary>In the order in which they lie on the curve.</summary>
    static IEnumerable<float> IterateCuts(this ICurve curve, IReadOnlyList<ICurve> curves, float step)
    {
        var cuts = new List<float>();
        foreach (var (from, to) in curve.IterateChords(step))
        {
            cuts.Clear();
            foreach (var other in curves)
                if (other != curve && other.Intersection(curve[from], curve[to], out float t))
                    cuts.Add(curve.NearInRange(other[t], from, to, steps: 5, depth: 1));
            cuts.Sort();
            foreach (float cut in cuts)
                yield return cut;
        }
    }

    static double PreciseDot(Vector3 a, Vector3 b) => (double)a.X * b.X + (double)a.Y * b.Y + (double)a.Z * b.Z;
}
