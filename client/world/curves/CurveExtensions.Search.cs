namespace Corvane.World;

// Finds the point of a curve that is nearest to another point, and measures distances.
public static partial class CurveExtensions
{
    /// <summary>Returns the parameter of the point nearest to <paramref name="point"/>, accurate to about 1 % of the curve.</summary>
    public static float Near(this ICurve curve, Vector3 point) => curve.NearInRange(point, 0, 1, steps: 4, depth: 3);

    public static (float distance, float t) Distance(this ICurve curve, Vector3 point)
    {
        float t = curve.Near(point);
        return (Vector3.Distance(point, curve[t]), t);
    }

    /// <summary>Returns the parameter of the nearest point within a range: compares a few points, then others around the best one.</summary>
    /// <remarks>The range is divided into <paramref name="steps"/>. The result is refined <paramref name="depth"/> times.</remarks>
    public static float NearInRange(this ICurve curve, Vector3 point, float minT, float maxT, int steps, int depth)
    {
        while (true)
        {
            float best = minT, bestDistance = float.PositiveInfinity, width = (maxT - minT) / steps;
            for (int i = 0; i <= steps; i++)
            {
                float t = minT + width * i, distance = Vector3.DistanceSquared(curve[t], point);
                if (distance < bestDistance)
                    (best, bestDistance) = (t, distance);
            }
            if (depth-- < 1)
                return best;
            (minT, maxT) = (Math.Clamp(best - width / 2, 0, 1), Math.Clamp(best + width / 2, 0, 1));
        }
    }

    public static float DistancePointToSegment(Vector3 point, Vector3 start, Vector3 end)
    {
        var offset = end - start;
        float length = offset.LengthSquared();
        float share = length > 0 ? Math.Clamp(Vector3.Dot(point - start, offset) / length, 0, 1) : 0;
        return Vector3.Distance(point, start + offset * share);
    }
}
