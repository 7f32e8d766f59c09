namespace Corvane.World;

// The points of curves that are nearest to something.
public static partial class CurveExtensions
{
    /// <summary>The parameter of the nearest point. Good to a part in a hundred: exact enough to stand on a road.</summary>
    public static float Near(this ICurve curve, Vector3 point) => curve.NearInRange(point, 0, 1, steps: 4, depth: 3);

    public static (float distance, float t) Distance(this ICurve curve, Vector3 point)
    {
        float t = curve.Near(point);
        return (Vector3.Distance(point, curve[t]), t);
    }

    /// <summary>Looks at some points, then closer around the nearest one.</summary>
    /// <param name="curve">Where to look.</param>
    /// <param name="point">What to come near to.</param>
    /// <param name="minT">First parameter.</param>
    /// <param name="maxT">Last parameter.</param>
    /// <param name="steps">Between the first and the last.</param>
    /// <param name="depth">How often to look closer.</param>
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
}
