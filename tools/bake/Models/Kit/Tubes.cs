namespace Corvane.Bake.Models;

/// <summary>Builds curved round shapes, such as arms, fingers, strands of hair and cords.</summary>
static class Tubes
{
    const int Steps = 6, EndRings = 4;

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
        var rings = Curve(points);
        var up = flat < 1 ? rings[0].At - middle : Vector3.Zero;
        if (up.LengthSquared() < 1e-6f)
            up = MathF.Abs(Vector3.Normalize(rings[^1].At - rings[0].At).Y) > .9f ? Vector3.UnitZ : Vector3.UnitY;

        Span<Vector3> last = stackalloc Vector3[facets], next = stackalloc Vector3[facets];
        for (int i = 0; i < rings.Count; i++)
        {
            var (at, along, radius) = rings[i];
            // The cross-section of the tube turns with the curve, so that the tube isn't twisted.
            up = Vector3.Normalize((flat < 1 ? at - middle : up) - along * Vector3.Dot(flat < 1 ? at - middle : up, along));
            var across = Vector3.Cross(up, along);
            for (int facet = 0; facet < facets; facet++)
            {
                var (sin, cos) = MathF.SinCos(facet * MathF.Tau / facets);
                next[facet] = at + (across * cos + up * (sin * flat)) * radius;
            }
            for (int facet = 0; i > 0 && facet < facets; facet++)
            {
                int other = (facet + 1) % facets;
                var inside = (at + rings[i - 1].At) / 2;
                var middleOfFace = (last[facet] + next[other]) / 2;
                kit.Face(inside, brush(middleOfFace, Vector3.Normalize(middleOfFace - inside + new Vector3(1e-6f))),
                    last[facet], last[other], next[other], next[facet]);
            }
            next.CopyTo(last);
        }
        kit.Soup.Smooth(start, 80);
    }

    public static void Tube(
        this Kit kit, ReadOnlySpan<(Vector3 At, float Radius)> points, Paint paint, float flat = 1, Vector3 middle = default, int facets = 20) =>
        kit.Tube(points, (_, _) => paint, flat, middle, facets);

    static List<(Vector3 At, Vector3 Along, float Radius)> Curve(ReadOnlySpan<(Vector3 At, float Radius)> points)
    {
        var rings = new List<(Vector3 At, Vector3 Along, float Radius)>();
        for (int i = 0; i + 1 < points.Length; i++)
        {
            var (a, b, c, d) = (points[Math.Max(0, i - 1)], points[i], points[i + 1], points[Math.Min(points.Length - 1, i + 2)]);
            for (int step = i == 0 ? 0 : 1; step <= Steps; step++)
            {
                float t = step / (float)Steps;
                Vector3 At(float time) => Curves.Hermite(b.At, c.At, (c.At - a.At) / 2, (d.At - b.At) / 2, time);
                var along = Vector3.Normalize(At(t + .01f) - At(t - .01f));
                rings.Add((At(t), along, MathF.Max(.0005f, float.Lerp(b.Radius, c.Radius, t * t * (3 - 2 * t)))));
            }
        }
        var (first, last) = (rings[0], rings[^1]);
        for (int ring = 1; ring <= EndRings; ring++)
        {
            var (sin, cos) = MathF.SinCos(ring * MathF.PI / 2 / EndRings);
            rings.Insert(0, (first.At - first.Along * (first.Radius * sin), first.Along, MathF.Max(.0002f, first.Radius * cos)));
            rings.Add((last.At + last.Along * (last.Radius * sin), last.Along, MathF.Max(.0002f, last.Radius * cos)));
        }
        return rings;
    }
}
