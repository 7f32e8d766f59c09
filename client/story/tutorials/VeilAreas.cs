namespace Corvane.Story;

/// <summary>Joins, surrounds and enlarges the areas that a <see cref="TutorialVeil"/> highlights.</summary>
static class VeilAreas
{
    /// <summary>Adds an area to the list, and joins it with others where that is possible.</summary>
    /// <param name="join">Returns the joined area, or null if two areas can't be joined.</param>
    public static void AddJoined<T>(List<T> areas, T area, Func<T, T, T?> join) where T : struct
    {
        for (int i = 0; i < areas.Count; i++)
            if (join(areas[i], area) is { } joined)
            {
                areas.RemoveAt(i);
                // It may now be possible to join the larger area with another one.
                AddJoined(areas, joined, join);
                return;
            }
        areas.Add(area);
    }

    /// <summary>Joins two rectangles of fields if they have a whole side in common. Otherwise returns null.</summary>
    public static RectInt? Join(RectInt a, RectInt b)
    {
        if (a.y == b.y && a.height == b.height && (a.x + a.width == b.x || b.x + b.width == a.x))
            return new(Math.Min(a.x, b.x), a.y, a.width + b.width, a.height);
        if (a.x == b.x && a.width == b.width && (a.y + a.height == b.y || b.y + b.height == a.y))
            return new(a.x, Math.Min(a.y, b.y), a.width, a.height + b.height);
        return null;
    }

    /// <summary>Joins two parts of a screen if the result covers hardly more area than both together. Otherwise returns null.</summary>
    public static RectF? Join(RectF a, RectF b)
    {
        var joined = RectF.FromCorners(Vector2.Min(a.Min, b.Min), Vector2.Max(a.Max, b.Max));
        return Area(joined) < 1.1f * (Area(a) + Area(b)) ? joined : null;

        static float Area(RectF panel) => panel.Width * panel.Height;
    }

    /// <summary>Replaces points by their convex hull, counterclockwise. A single point has no hull, so nothing remains.</summary>
    public static void KeepOutermost(List<Vector2> points)
    {
        points.Sort(static (a, b) => a.X != b.X ? a.X.CompareTo(b.X) : a.Y.CompareTo(b.Y));
        int count = points.Count;
        // The first pass finds the lower edge of the hull, from left to right, and the second one the upper edge. Both are added after the points.
        for (int pass = 0; pass < 2; pass++)
        {
            int first = points.Count;
            for (int i = 0; i < count; i++)
            {
                var next = points[pass == 0 ? i : count - 1 - i];
                while (points.Count - first > 1 && Turn(points[^2], points[^1], next) <= 0)
                    points.RemoveAt(points.Count - 1);
                points.Add(next);
            }
            // Each pass ends with the point at which the other one begins, so keep that point only once.
            points.RemoveAt(points.Count - 1);
        }
        points.RemoveRange(0, count);
    }

    /// <summary>Enlarges the hull of a small object, so that the player notices it. The hull must not be empty.</summary>
    public static void Widen(List<Vector2> hull)
    {
        // The minimum width or height of a hull, in UI units. Hulls of hardly any size aren't enlarged, because their object isn't really visible.
        const float Smallest = 170;
        Vector2 min = hull[0], max = hull[0];
        foreach (var corner in hull)
        {
            min = Vector2.Min(min, corner);
            max = Vector2.Max(max, corner);
        }
        float size = MathF.Max(max.X - min.X, max.Y - min.Y);
        if (size is <= 1 or >= Smallest)
            return;
        for (int i = 0; i < hull.Count; i++)
            hull[i] = Vector2.Lerp((min + max) / 2, hull[i], Smallest / size);
    }

    /// <summary>Returns a positive number if the path from a over b to c turns left, and a negative one if it turns right.</summary>
    static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
