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

    /// <summary>It leads from the left of <paramref name="x"/> to its right.</summary>
    public static bool IsXIn(this ICurve curve, float x) => curve[0].X <= x && curve[1].X >= x;

    /// <summary>Where a curve that leads to the right passes <paramref name="x"/>, or its nearer end.</summary>
    public static float NearAtX(this ICurve curve, float x, float factor)
    {
        const int Halvings = 64;
        float low = 0, high = 1, t = .5f;
        for (int i = 0; i < Halvings && MathF.Abs(x - curve[t].X) > factor; i++)
        {
            if (x < curve[t].X)
                high = t;
            else
                low = t;
            t = (low + high) / 2;
        }
        return t;
    }
}
