namespace Corvane.Bake.Models;

/// <summary>Builds curved round shapes, such as arms, fingers, strands of hair and cords.</summary>
/// <remarks>A tube consists of rings along a curve. Faces connect each ring with the next one.</remarks>
static class Tubes
{
    /// <summary>The number of rings between two of the points that describe a tube.</summary>
    const int RingsPerPoint = 6;

    /// <summary>The number of rings in each of the two round ends.</summary>
    const int EndRings = 4;

    /// <summary>The cross-section of a tube.</summary>
    /// <param name="Along">The direction of the tube, as a vector with a length of 1.</param>
    readonly record struct Ring(Vector3 At, Vector3 Along, float Radius);

    /// <summary>Adds a tube along a smooth curve through the points, with round ends.</summary>
    /// <param name="points">The points, each with the radius of the tube there.</param>
    /// <param name="brush">Chooses the colour of each face.</param>
    /// <param name="flat">The thickness towards <paramref name="middle"/> as a fraction of the width; 1 is round.</param>
    /// <param name="middle">The point towards which a flat tube shows its wide side.</param>
    /// <param name="facets">The number of facets around the tube.</param>
    public static void Tube(
        this Kit kit, ReadOnlySpan<(Vector3 At, float Radius)> points, Brush brush, float flat = 1, Vector3 middle = default, int facets = 20)
    {
        int start = kit.Soup.Positions.Count;
        var rings = FindRings(points);
        // The upper side of a round tube can point anywhere at first, but not along the tube.
        bool isUpright = MathF.Abs(Vector3.Normalize(rings[^1].At - rings[0].At).Y) > .9f;
        var up = isUpright ? Vector3.UnitZ : Vector3.UnitY;
        Span<Vector3> last = stackalloc Vector3[facets], next = stackalloc Vector3[facets];
        for (int i = 0; i < rings.Count; i++)
        {
            // Each ring of a round tube is turned as little as possible from the previous one, so that the tube isn't twisted.
            bool isRound = flat >= 1;
            var wantedUp = isRound ? up : rings[i].At - middle;
            up = Vector3.Normalize(wantedUp - rings[i].Along * Vector3.Dot(wantedUp, rings[i].Along));
            FindCorners(rings[i], up, flat, next);
            if (i > 0)
                Connect(kit, last, next, (rings[i].At + rings[i - 1].At) / 2, brush);
            next.CopyTo(last);
        }
        kit.Soup.Smooth(start, 80);
    }

    public static void Tube(
        this Kit kit, ReadOnlySpan<(Vector3 At, float Radius)> points, Paint paint, float flat = 1, Vector3 middle = default, int facets = 20) =>
        kit.Tube(points, (_, _) => paint, flat, middle, facets);

    /// <summary>Calculates the corners of a ring.</summary>
    /// <param name="up">The direction in which a flat tube is thinner. It is perpendicular to the tube, and has a length of 1.</param>
    static void FindCorners(Ring ring, Vector3 up, float flat, Span<Vector3> corners)
    {
        var across = Vector3.Cross(up, ring.Along);
        for (int i = 0; i < corners.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners.Length);
            corners[i] = ring.At + (across * cos + up * (sin * flat)) * ring.Radius;
        }
    }

    /// <summary>Adds the faces between two neighbouring rings.</summary>
    /// <param name="inside">The point in the middle between the rings.</param>
    static void Connect(Kit kit, ReadOnlySpan<Vector3> last, ReadOnlySpan<Vector3> next, Vector3 inside, Brush brush)
    {
        // The addition keeps the direction valid if the face is as small as a point.
        var tiny = new Vector3(1e-6f);
        for (int i = 0; i < last.Length; i++)
        {
            int other = (i + 1) % last.Length;
            var middleOfFace = (last[i] + next[other]) / 2;
            var paint = brush(middleOfFace, Vector3.Normalize(middleOfFace - inside + tiny));
            kit.Face(inside, paint, last[i], last[other], next[other], next[i]);
        }
    }

    /// <summary>Returns the rings of a tube, including those of its round ends.</summary>
    static List<Ring> FindRings(ReadOnlySpan<(Vector3 At, float Radius)> points)
    {
        var rings = new List<Ring>();
        for (int i = 0; i + 1 < points.Length; i++)
        {
            // At each point, the curve runs parallel to the line between the two neighbours of this point. The ends of the tube have only one neighbour.
            var (from, to) = (points[i], points[i + 1]);
            Vector3 before = points[Math.Max(0, i - 1)].At, after = points[Math.Min(points.Length - 1, i + 2)].At;
            Vector3 At(float t) => Curves.Hermite(from.At, to.At, (to.At - before) / 2, (after - from.At) / 2, t);

            // The last ring of a section is also the first one of the next section.
            for (int step = i == 0 ? 0 : 1; step <= RingsPerPoint; step++)
            {
                const float near = .01f, smallestRadius = .0005f;
                float t = step / (float)RingsPerPoint, smoothT = t * t * (3 - 2 * t);
                var along = Vector3.Normalize(At(t + near) - At(t - near));
                rings.Add(new(At(t), along, MathF.Max(smallestRadius, float.Lerp(from.Radius, to.Radius, smoothT))));
            }
        }
        AddEnds(rings);
        return rings;
    }

    /// <summary>Adds a hemisphere to each end of the tube.</summary>
    static void AddEnds(List<Ring> rings)
    {
        const float smallestRadius = .0002f;
        var (first, last) = (rings[0], rings[^1]);
        for (int i = 1; i <= EndRings; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2 / EndRings);
            rings.Insert(0, new(first.At - first.Along * (first.Radius * sin), first.Along, MathF.Max(smallestRadius, first.Radius * cos)));
            rings.Add(new(last.At + last.Along * (last.Radius * sin), last.Along, MathF.Max(smallestRadius, last.Radius * cos)));
        }
    }
}
