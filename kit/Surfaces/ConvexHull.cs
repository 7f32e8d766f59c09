namespace Corvane.Kit;

/// <summary>Finds the outline of points, and enlarges it. The holes of a <see cref="Spotlight"/> need this.</summary>
static class ConvexHull
{
    /// <summary>The size up to which a hull isn't enlarged, in UI units, because the object in it is practically invisible.</summary>
    const float InvisibleSize = 1;

    /// <summary>Replaces points by the corners of their convex hull, counterclockwise. If they enclose no area, at most two points remain.</summary>
    /// <param name="points">At least one point.</param>
    public static void KeepOutermost(List<Vector2> points)
    {
        points.Sort(static (a, b) => a.X != b.X ? a.X.CompareTo(b.X) : a.Y.CompareTo(b.Y));
        int count = points.Count;
        // This is the monotone chain algorithm. The first pass finds the lower edge of the hull, from left to right, and the second one the upper edge.
        // Both are added after the points.
        for (int pass = 0; pass < 2; pass++)
        {
            int first = points.Count;
            for (int i = 0; i < count; i++)
            {
                var next = points[pass == 0 ? i : count - 1 - i];
                // The edge must turn left at each of its points.
                while (points.Count - first > 1 && Turn(points[^2], points[^1], next) <= 0)
                    points.RemoveAt(points.Count - 1);
                points.Add(next);
            }
            // Each pass ends with the point at which the other one begins, so keep that point only once.
            points.RemoveAt(points.Count - 1);
        }
        points.RemoveRange(0, count);
    }

    /// <summary>Enlarges a hull around its centre until its width or height has a minimum size.</summary>
    /// <param name="hull">The corners of a hull that encloses an area, so at least three.</param>
    /// <param name="minSize">The minimum size, in UI units.</param>
    public static void Widen(List<Vector2> hull, float minSize)
    {
        Vector2 min = hull[0], max = hull[0];
        foreach (var corner in hull)
        {
            min = Vector2.Min(min, corner);
            max = Vector2.Max(max, corner);
        }
        float size = MathF.Max(max.X - min.X, max.Y - min.Y);
        if (size <= InvisibleSize || size >= minSize)
            return;
        for (int i = 0; i < hull.Count; i++)
            hull[i] = Vector2.Lerp((min + max) / 2, hull[i], minSize / size);
    }

    /// <summary>Returns a positive number if the path from a over b to c turns left, and a negative one if it turns right.</summary>
    static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
