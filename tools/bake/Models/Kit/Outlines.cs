namespace Corvane.Bake.Models;

/// <summary>Builds flat shapes with a thickness, such as gables, signs and arches, and calculates their outlines.</summary>
static class Outlines
{
    /// <summary>Adds a shape with the given outline and a thickness along z. The outline must not cross itself.</summary>
    /// <param name="side">The colour of the narrow faces along the outline. By default, they are a little darker than the front and the back.</param>
    public static void Extrude(this Kit kit, ReadOnlySpan<Vector2> outline, float depth, Paint paint, Paint? side = null)
    {
        var points = CounterClockwise(outline);
        var edge = side ?? paint * .85f;
        float half = depth / 2;
        for (int i = 0; i < points.Length; i++)
        {
            Vector2 a = points[i], b = points[(i + 1) % points.Length];
            var outward = new Vector3(b.Y - a.Y, a.X - b.X, 0);
            kit.Face(new Vector3((a + b) / 2, 0) - outward, edge, new(a, -half), new(b, -half), new(b, half), new(a, half));
        }
        // The current position is between the front and the back, so both faces look away from it.
        foreach (var (a, b, c) in Triangulate(points))
            foreach (int front in Solids.Sides)
                kit.Face(inside: Vector3.Zero, paint, new(a, half * front), new(b, half * front), new(c, half * front));
    }

    /// <summary>Adds a flat, horizontal shape that is visible from above.</summary>
    /// <param name="outline">The corners, with x and z as their coordinates.</param>
    public static void Flat(this Kit kit, ReadOnlySpan<Vector2> outline, float height, Paint paint)
    {
        var below = new Vector3(0, height - 1, 0);
        foreach (var (a, b, c) in Triangulate(CounterClockwise(outline)))
            kit.Face(inside: below, paint, new(a.X, height, a.Y), new(b.X, height, b.Y), new(c.X, height, c.Y));
    }

    /// <summary>Adds an upright star with five points. One of them points up, and the middle is at the current position.</summary>
    /// <param name="radius">The distance between the middle and each point.</param>
    public static void Star(this Kit kit, float radius, Paint paint) => kit.Extrude(
        [.. Enumerable.Range(0, 10)
            .Select(i => (Turn: MathF.SinCos(i * MathF.PI / 5), Length: i % 2 == 0 ? radius : radius * .48f))
            .Select(point => new Vector2(point.Turn.Sin, point.Turn.Cos) * point.Length)],
        radius * .3f, paint);

    /// <summary>Returns the outline of a rectangle with a round top, standing on y = 0.</summary>
    public static Vector2[] Arch(float width, float height, int steps = 8)
    {
        float radius = width / 2;
        return
        [
            new(-radius, 0), new(radius, 0),
            .. Enumerable.Range(0, steps + 1).Select(step => MathF.SinCos(MathF.PI * step / steps))
                .Select(turn => new Vector2(radius * turn.Cos, height - radius + radius * turn.Sin)),
        ];
    }

    public static Vector2[] Circle(float radius, int steps) =>
        [.. Enumerable.Range(0, steps).Select(step => MathF.SinCos(MathF.Tau * step / steps)).Select(turn => new Vector2(turn.Cos, turn.Sin) * radius)];

    /// <summary>Returns the part of a shape that is inside a convex outline with counter-clockwise corners. Returns an empty array if there is none.</summary>
    public static Vector2[] Clip(ReadOnlySpan<Vector2> shape, ReadOnlySpan<Vector2> outline)
    {
        List<Vector2> left = [.. shape];
        for (int side = 0; side < outline.Length; side++)
        {
            var start = outline[side];
            var edge = outline[(side + 1) % outline.Length] - start;
            var before = left.ToArray();
            left.Clear();
            for (int i = 0; i < before.Length; i++)
            {
                Vector2 a = before[i], b = before[(i + 1) % before.Length];
                float from = Cross(edge, a - start), to = Cross(edge, b - start);
                if (from >= 0)
                    left.Add(a);
                if (from >= 0 != to >= 0)
                    left.Add(Vector2.Lerp(a, b, from / (from - to)));
            }
        }
        return [.. left];
    }

    static Vector2[] CounterClockwise(ReadOnlySpan<Vector2> outline)
    {
        var points = outline.ToArray();
        // This sum is twice the area of the shape, and negative if the corners are in clockwise order.
        float area = 0;
        for (int i = 0; i < points.Length; i++)
            area += Cross(points[i], points[(i + 1) % points.Length]);
        if (area < 0)
            Array.Reverse(points);
        return points;
    }

    /// <summary>Returns a positive number if the turn from one direction to the other is counter-clockwise, and 0 if they are parallel.</summary>
    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>Divides a shape with counter-clockwise corners into triangles. Repeatedly cuts off a corner whose triangle contains no other corner.</summary>
    static IEnumerable<(Vector2, Vector2, Vector2)> Triangulate(Vector2[] points)
    {
        var left = points.ToList();
        int corner = 0, failures = 0;
        // If no corner can be cut off, the rest is either as thin as a line, or its outline crosses itself. Such a rest is left out.
        while (left.Count > 2 && failures < left.Count)
        {
            corner %= left.Count;
            Vector2 a = left[(corner + left.Count - 1) % left.Count], b = left[corner], c = left[(corner + 1) % left.Count];
            float turn = Cross(b - a, c - a);
            bool isStraight = MathF.Abs(turn) < 1e-9f && left.Count > 3;
            if (isStraight)
            {
                left.RemoveAt(corner);
                // The search could continue anywhere, but from another corner it would find other triangles and change finished models.
                corner = 1;
                failures = 0;
            }
            else if (turn > 0 && !left.Any(point => IsInside(point, a, b, c)))
            {
                yield return (a, b, c);
                left.RemoveAt(corner);
                failures = 0;
            }
            else
            {
                corner++;
                failures++;
            }
        }
    }

    /// <summary>Whether a point is inside a triangle or on its edge, but not one of its corners.</summary>
    static bool IsInside(Vector2 point, Vector2 a, Vector2 b, Vector2 c) =>
        point != a && point != b && point != c && Cross(b - a, point - a) >= 0 && Cross(c - b, point - b) >= 0 && Cross(a - c, point - c) >= 0;
}
