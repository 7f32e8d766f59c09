namespace Corvane.Story;

/// <summary>Joins neighbouring areas that a <see cref="TutorialVeil"/> highlights, so that they share a hole.</summary>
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
}
