namespace Corvane.Bake.Models;

/// <summary>Builds balls, limbs, turned shapes and free-form surfaces.</summary>
static class RoundShapes
{
    /// <summary>The edges of smooth balls stay visible if the normals of their faces differ by more than this. In degrees.</summary>
    const float SmoothBelow = 80;

    /// <summary>Adds a ball with facets, as needed for foliage, stones and heads.</summary>
    /// <param name="brush">Chooses the colour of each facet.</param>
    /// <param name="detail">Determines the number of facets: 0 means 20, and each step multiplies it by four.</param>
    /// <param name="lumps">How uneven the ball is: 0 is perfectly round, 0.2 looks like a bush.</param>
    /// <param name="smooth">Whether the edges between the facets are invisible.</param>
    /// <param name="press">Changes the shape of the ball before it is scaled: gets a point at distance 1 from the centre, and returns its new position.</param>
    public static void Ball(this Kit kit, float radiusX, float radiusY, float radiusZ,
        Brush brush, int detail = 1, float lumps = 0, bool smooth = false, Func<Vector3, Vector3>? press = null)
    {
        if (kit.IsTooSmall(radiusX + radiusY))
            return;
        if (kit.IsFar)
            detail = Math.Max(0, detail - 1);
        else if (kit.IsClose && smooth)
            detail = radiusX + radiusY > .3f ? Math.Max(4, detail) : Math.Max(3, detail);
        int start = kit.Soup.Positions.Count;
        float salt = kit.Random(0, 9999);

        Vector3 Shape(Vector3 point)
        {
            point = Vector3.Normalize(point);
            if (lumps > 0)
            {
                float wave = MathF.Sin(point.X * 4.8f + salt) + MathF.Sin(point.Y * 6.2f + salt * 1.7f) + MathF.Sin(point.Z * 5.5f + salt * .6f);
                point *= 1 + lumps * wave / 3;
            }
            return (press?.Invoke(point) ?? point) * new Vector3(radiusX, radiusY, radiusZ);
        }
        void Split(Vector3 a, Vector3 b, Vector3 c, int steps)
        {
            if (steps == 0)
            {
                (a, b, c) = (Shape(a), Shape(b), Shape(c));
                var middle = (a + b + c) / 3;
                kit.Face(Vector3.Zero, brush(middle, Vector3.Normalize(middle)), a, b, c);
                return;
            }
            var (ab, bc, ca) = (Vector3.Normalize(a + b), Vector3.Normalize(b + c), Vector3.Normalize(c + a));
            Split(a, ab, ca, steps - 1);
            Split(ab, b, bc, steps - 1);
            Split(ca, bc, c, steps - 1);
            Split(ab, bc, ca, steps - 1);
        }
        foreach (var (a, b, c) in Icosahedron)
            Split(a, b, c, detail);
        if (smooth)
            kit.Soup.Smooth(start, SmoothBelow);
    }

    public static void Ball(this Kit kit, float radiusX, float radiusY, float radiusZ, Paint paint, int detail = 1, float lumps = 0, bool smooth = false) =>
        kit.Ball(radiusX, radiusY, radiusZ, (_, _) => paint, detail, lumps, smooth);

    /// <summary>Adds a shape that is round about the y axis, as if made on a lathe.</summary>
    /// <param name="profile">The radius at each height, from the bottom to the top. The profile of a bowl then continues down its inside.</param>
    /// <param name="facets">The number of facets around the axis.</param>
    /// <param name="ring">Returns the colour of each ring, counted from the bottom.</param>
    /// <param name="smoothBelow">Edges stay visible if the normals of their faces differ by more than this. In degrees.</param>
    public static void Lathe(this Kit kit, ReadOnlySpan<(float Radius, float Height)> profile, int facets, Func<int, Paint> ring, float smoothBelow = 0)
    {
        if (kit.IsFar)
            facets = Math.Max(Math.Min(facets, 5), facets * 5 / 8);
        else if (kit.IsClose && smoothBelow > 0)
            facets *= 3;
        int start = kit.Soup.Positions.Count;
        for (int i = 0; i + 1 < profile.Length; i++)
        {
            var (low, high) = (profile[i], profile[i + 1]);
            for (int facet = 0; facet < facets; facet++)
            {
                Vector3 Point((float Radius, float Height) at, int side)
                {
                    var (sin, cos) = MathF.SinCos((facet + side) * MathF.Tau / facets);
                    return new(at.Radius * cos, at.Height, at.Radius * sin);
                }
                // Where the profile leads down again, it forms the inside of a bowl. The faces there point towards the axis.
                var (sin, cos) = MathF.SinCos((facet + .5f) * MathF.Tau / facets);
                float rise = high.Height - low.Height;
                var outward = new Vector3(cos * rise, low.Radius - high.Radius, sin * rise);
                kit.Face((Point(low, 0) + Point(high, 1)) / 2 - outward, ring(i), Point(low, 0), Point(low, 1), Point(high, 1), Point(high, 0));
            }
        }
        if (smoothBelow > 0)
            kit.Soup.Smooth(start, smoothBelow);
    }

    public static void Lathe(this Kit kit, ReadOnlySpan<(float Radius, float Height)> profile, int facets, Paint paint, float smoothBelow = 0) =>
        kit.Lathe(profile, facets, _ => paint, smoothBelow);

    /// <summary>Adds a straight round limb between two points, such as a leg, a branch or a pipe.</summary>
    public static void Limb(this Kit kit, Vector3 from, Vector3 to, float radiusFrom, float radiusTo, Paint paint, int facets = 8)
    {
        float length = Vector3.Distance(from, to);
        if (kit.IsTooSmall(radiusFrom + radiusTo + length * .25f))
            return;
        if (kit.IsFar)
            facets = Math.Max(4, facets * 5 / 8);
        else if (kit.IsClose)
            facets *= 2;
        var along = (to - from) / length;
        var across = Vector3.Normalize(Vector3.Cross(MathF.Abs(along.Y) > .9f ? Vector3.UnitX : Vector3.UnitY, along));
        var up = Vector3.Cross(along, across);
        // Each end is rounded by a smaller ring and a point.
        ReadOnlySpan<(float At, float Radius)> rings =
        [
            (-radiusFrom * .55f, 0), (-radiusFrom * .4f, radiusFrom * .7f), (0, radiusFrom),
            (length, radiusTo), (length + radiusTo * .4f, radiusTo * .7f), (length + radiusTo * .55f, 0),
        ];
        int start = kit.Soup.Positions.Count;
        for (int i = 0; i + 1 < rings.Length; i++)
            for (int facet = 0; facet < facets; facet++)
            {
                Vector3 Point((float At, float Radius) ring, int side)
                {
                    var (sin, cos) = MathF.SinCos((facet + side) * MathF.Tau / facets);
                    return from + along * ring.At + (across * cos + up * sin) * ring.Radius;
                }
                kit.Face((from + to) / 2, paint, Point(rings[i], 0), Point(rings[i + 1], 0), Point(rings[i + 1], 1), Point(rings[i], 1));
            }
        kit.Soup.Smooth(start, 60);
    }

    /// <summary>Adds a surface of any shape, such as a hull, a sail or a furrow.</summary>
    /// <param name="shape">Returns the position of a point on the surface. Both parameters range from 0 to 1.</param>
    /// <param name="stepsU">The number of faces along the first parameter.</param>
    /// <param name="stepsV">The number of faces along the second parameter.</param>
    /// <param name="brush">Chooses the colour of each face.</param>
    /// <param name="inside">The point from which all faces look away.</param>
    /// <param name="smoothBelow">Edges stay visible if the normals of their faces differ by more than this. In degrees.</param>
    /// <param name="twoSided">Whether the surface is visible from both sides.</param>
    public static void Surface(
        this Kit kit, Func<float, float, Vector3> shape, int stepsU, int stepsV, Brush brush, Vector3 inside, float smoothBelow = 0, bool twoSided = false)
    {
        int start = kit.Soup.Positions.Count;
        for (int i = 0; i < stepsU; i++)
            for (int j = 0; j < stepsV; j++)
            {
                Vector3 Point(int u, int v) => shape((i + u) / (float)stepsU, (j + v) / (float)stepsV);
                var (a, b, c, d) = (Point(0, 0), Point(1, 0), Point(1, 1), Point(0, 1));
                var middle = (a + b + c + d) / 4;
                var normal = Vector3.Cross(c - a, d - b) + new Vector3(1e-9f);
                if (Vector3.Dot(normal, middle - inside) < 0)
                    normal = -normal;
                var paint = brush(middle, Vector3.Normalize(normal));
                kit.Face(inside, paint, a, b, c);
                kit.Face(inside, paint, a, c, d);
                if (!twoSided)
                    continue;
                var outside = middle * 2 - inside;
                kit.Face(outside, paint * .93f, a, b, c);
                kit.Face(outside, paint * .93f, a, c, d);
            }
        if (smoothBelow > 0)
            kit.Soup.Smooth(start, smoothBelow);
    }

    static readonly (Vector3, Vector3, Vector3)[] Icosahedron = MakeIcosahedron();

    static (Vector3, Vector3, Vector3)[] MakeIcosahedron()
    {
        const float golden = 1.618034f;
        Vector3[] corners =
        [
            new(-1, golden, 0), new(1, golden, 0), new(-1, -golden, 0), new(1, -golden, 0), new(0, -1, golden), new(0, 1, golden),
            new(0, -1, -golden), new(0, 1, -golden), new(golden, 0, -1), new(golden, 0, 1), new(-golden, 0, -1), new(-golden, 0, 1),
        ];
        int[] faces =
        [
            0, 11, 5, 0, 5, 1, 0, 1, 7, 0, 7, 10, 0, 10, 11, 1, 5, 9, 5, 11, 4, 11, 10, 2, 10, 7, 6, 7, 1, 8,
            3, 9, 4, 3, 4, 2, 3, 2, 6, 3, 6, 8, 3, 8, 9, 4, 9, 5, 2, 4, 11, 6, 2, 10, 8, 6, 7, 9, 8, 1,
        ];
        Vector3 Corner(int index) => Vector3.Normalize(corners[index]);
        return [.. faces.Chunk(3).Select(face => (Corner(face[0]), Corner(face[1]), Corner(face[2])))];
    }
}
