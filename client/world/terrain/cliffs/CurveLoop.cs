namespace Corvane.World;

/// <summary>Turns a closed line of curves into points. Each curve begins where the previous one ends, and the last one ends where the first begins.</summary>
static class CurveLoop
{
    /// <summary>Returns the points along the whole line, each one only once. The line must not touch its first point before it ends there.</summary>
    /// <param name="step">The coarseness. A larger step gives fewer points; see <see cref="CurveExtensions.IterateExt"/>.</param>
    public static List<Vector3> GetLoopPoints(this IEnumerable<ICurve> curves, float step)
    {
        var points = new List<Vector3>();
        foreach (var point in curves.SelectMany(curve => curve.Iterate(step)))
        {
            bool isKnown = points.Count > 0 && (AreEqual(point, points[^1]) || AreEqual(point, points[0]));
            if (!isKnown)
                points.Add(point);
        }
        return points;
    }

    static bool AreEqual(Vector3 a, Vector3 b) => Vector3.Distance(a, b) < 1e-5f;
}
