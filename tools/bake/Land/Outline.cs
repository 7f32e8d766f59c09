namespace Corvane.Bake.Land;

/// <summary>Transforms and measures the outlines of areas on the land. Each outline is an array of corners.</summary>
static class Outline
{
    /// <summary>Rounds an outline by cutting off all of its corners three times.</summary>
    public static Vector2[] Rounded(Vector2[] outline)
    {
        for (int round = 0; round < 3; round++)
            outline = [.. outline.SelectMany((from, i) =>
                new[] { Vector2.Lerp(from, outline[(i + 1) % outline.Length], .25f), Vector2.Lerp(from, outline[(i + 1) % outline.Length], .75f) })];
        return outline;
    }

    /// <summary>Enlarges an outline by the same distance on all sides, or shrinks it if the distance is negative.</summary>
    public static Vector2[] Grown(Vector2[] outline, float by)
    {
        float side = MathF.Sign(Area(outline)) * by;
        return [.. outline.Select((point, i) =>
        {
            var along = Vector2.Normalize(outline[(i + 1) % outline.Length] - outline[(i + outline.Length - 1) % outline.Length]);
            return point + new Vector2(along.Y, -along.X) * side;
        })];
    }

    /// <summary>Returns the outline with its corners in clockwise order, as seen with the y axis pointing up.</summary>
    public static Vector2[] Clockwise(Vector2[] outline) => Area(outline) > 0 ? [.. outline.Reverse()] : outline;

    public static bool Contains(Vector2[] outline, Vector2 point)
    {
        bool isInside = false;
        for (int i = 0; i < outline.Length; i++)
        {
            Vector2 a = outline[i], b = outline[(i + 1) % outline.Length];
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
                isInside = !isInside;
        }
        return isInside;
    }

    /// <summary>Returns the distance between a point and an outline. It is positive both inside and outside.</summary>
    public static float Distance(Vector2[] outline, Vector2 point)
    {
        float nearest = float.MaxValue;
        for (int i = 0; i < outline.Length; i++)
        {
            Vector2 from = outline[i], edge = outline[(i + 1) % outline.Length] - from;
            float along = Math.Clamp(Vector2.Dot(point - from, edge) / MathF.Max(edge.LengthSquared(), 1e-6f), 0, 1);
            nearest = MathF.Min(nearest, Vector2.DistanceSquared(point, from + edge * along));
        }
        return MathF.Sqrt(nearest);
    }

    static float Area(Vector2[] outline)
    {
        float area = 0;
        for (int i = 0; i < outline.Length; i++)
        {
            Vector2 a = outline[i], b = outline[(i + 1) % outline.Length];
            area += a.X * b.Y - b.X * a.Y;
        }
        return area;
    }
}
