namespace Corvane.World;

// Finds the point of a curve that is nearest to another point, and measures distances.
public static partial class CurveExtensions
{
    /// <summary>Returns the parameter of the point nearest to <paramref name="point"/>, accurate to about 0.2 % of the curve.</summary>
    public static float Near(this ICurve curve, Vector3 point) => curve.NearInRange(point, 0, 1, steps: 4, depth: 3);

    public static (float distance, float t) Distance(this ICurve curve, Vector3 point)
    {
        float t = curve.Near(point);
        return (Vector3.Distance(point, curve[t]), t);
    }

    /// <summary>Returns the parameter of the nearest point within a range: compares a few points, then searches around the best one.</summary>
    /// <remarks>If an end of the range is nearest, the result can be slightly beyond it, but not beyond the ends of the curve.</remarks>
    /// <param name="steps">The number of equal parts into which the range is divided. Their ends are compared.</param>
    /// <param name="depth">How often the search is repeated, each time in a range as long as one of the previous parts.</param>
    public static float NearInRange(this ICurve curve, Vector3 point, float minT, float maxT, int steps, int depth)
    {
        float best = minT, bestDistance = float.PositiveInfinity, width = (maxT - minT) / steps;
        for (int i = 0; i <= steps; i++)
        {
            float t = minT + width * i, distance = Vector3.DistanceSquared(curve[t], point);
            if (distance < bestDistance)
                (best, bestDistance) = (t, distance);
        }
        if (depth < 1)
            return best;
        return curve.NearInRange(point, Math.Clamp(best - width / 2, 0, 1), Math.Clamp(best + width / 2, 0, 1), steps, depth - 1);
    }

    public static float DistancePointToSegment(Vector3 point, Vector3 start, Vector3 end)
    {
        var offset = end - start;
        float lengthSquared = offset.LengthSquared();
        float share = lengthSquared > 0 ? Math.Clamp(Vector3.Dot(point - start, offset) / lengthSquared, 0, 1) : 0;
        return Vector3.Distance(point, start + offset * share);
    }
}
