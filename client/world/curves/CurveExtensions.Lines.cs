namespace Corvane.World;

// Finds the points where straight lines cross, measures the segments of lines with many corners, and removes loops from them.
public static partial class CurveExtensions
{
    /// <summary>The maximum distance between two segments that cross, in world units. If one is further above the other, they don't cross.</summary>
    const float Touching = .1f;

    /// <summary>Returns the direction from a corner of a line to the next one. At the end of an open line, returns the direction of its last segment.</summary>
    public static Vector3 Direction(this IReadOnlyList<Vector3> points, int index, bool loop) => GetSegment(points, index, loop).Normalized();

    public static float DistanceToNextPoint(this IReadOnlyList<Vector3> points, int index, bool loop) => GetSegment(points, index, loop).Length();

    /// <summary>Returns whether two segments cross, and the point on the first one. Parallel segments don't cross, except for some that overlap.</summary>
    public static bool IntersectionOfTwoSegments(Vector3 a1, Vector3 a2, Vector3 b1, Vector3 b2, out Vector3 result)
    {
        result = default;
        Vector3 a = a2 - a1, b = b2 - b1, between = a1 - b1;
        // Floats aren't precise enough for long segments that are almost parallel.
        double squareA = PreciseDot(a, a), squareB = PreciseDot(b, b), dotAB = PreciseDot(b, a);
        // 0 if the segments are parallel, apart from rounding errors. Because of these, some segments that overlap count as crossing.
        double determinant = squareB * squareA - dotAB * dotAB;
        if (squareB < float.Epsilon || Math.Abs(determinant) < float.Epsilon)
            return false;
        // The positions on both segments where their lines are closest to each other: 0 at the start, 1 at the end.
        double dotB = PreciseDot(between, b);
        double onA = (dotB * dotAB - squareB * PreciseDot(between, a)) / determinant;
        double onB = (dotB + dotAB * onA) / squareB;
        if (onA is < 0 or > 1 || onB is < 0 or > 1)
            return false;
        result = a1 + a * (float)onA;
        return Vector3.Distance(b1 + b * (float)onB, result) < Touching;
    }

    /// <summary>Returns the point where two infinite lines cross, or null if they are parallel or pass above one another.</summary>
    /// <remarks>Each line is given by one of its points and its direction, with length 1.</remarks>
    public static Vector3? IntersectionOfTwoLines(Vector3 a, Vector3 alongA, Vector3 b, Vector3 alongB)
    {
        const float Tolerance = .0001f;
        var normal = Vector3.Cross(alongA, alongB);
        float square = normal.LengthSquared();
        bool areParallel = square <= Tolerance;
        bool isOneAbove = MathF.Abs(Vector3.Dot(b - a, normal)) >= Tolerance;
        if (areParallel || isOneAbove)
            return null;
        // The point a + alongA * distance is on the other line if distance * normal is the cross product of b - a and alongB.
        float distance = Vector3.Dot(Vector3.Cross(b - a, alongB), normal) / square;
        return a + alongA * distance;
    }

    /// <summary>Removes loops: where the line crosses itself, moves the points of the loop onto a straight line. Their number stays the same.</summary>
    public static void RemoveLoopFromCurves(IList<Vector3> points)
    {
        // A segment has the index of the point where it ends.
        int segment = 1;
        while (segment < points.Count)
            if (FindLoopEnd(points, segment) is { } end)
            {
                Vector3 from = points[segment - 1], to = points[end];
                for (int i = segment; i < end; i++)
                    points[i] = Vector3.Lerp(from, to, (i - segment + 1) / (float)(end - segment + 1));
                segment = end;
            }
            else
                segment++;
    }

    /// <summary>Returns the vector from a corner to the next one. At the end of an open line, returns the one that leads to the last corner.</summary>
    static Vector3 GetSegment(IReadOnlyList<Vector3> points, int index, bool loop)
    {
        int count = points.Count, from = index % count;
        if (!loop)
            from = Math.Max(0, Math.Min(from, count - 2));
        return points[(from + 1) % count] - points[from];
    }

    /// <summary>Returns the first segment after the given one that crosses it, or null.</summary>
    static int? FindLoopEnd(IList<Vector3> points, int segment)
    {
        // The next segment always touches the given one, so the search begins after it.
        for (int other = segment + 2; other < points.Count; other++)
            if (IntersectionOfTwoSegments(points[segment - 1], points[segment], points[other - 1], points[other], out _))
                return other;
        return null;
    }

    static double PreciseDot(Vector3 a, Vector3 b) => (double)a.X * b.X + (double)a.Y * b.Y + (double)a.Z * b.Z;
}
