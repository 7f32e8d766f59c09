using System.Runtime.Intrinsics;

namespace Corvane.Bake.Models;

/// <summary>Darkens a model's colours in corners and on undersides (ambient occlusion). This makes models look solid, and takes no time in the game.</summary>
/// <remarks>
/// The shade is calculated at the corners of triangles. If it changes unevenly along an edge, the edge is halved. This is
/// decided separately for each edge, so that the triangles on both sides are divided in the same way and no gap appears.
/// </remarks>
sealed class SoftShade
{
    /// <summary>The number of rays from each point towards the sky. They are calculated in groups of eight.</summary>
    const int Rays = 32, RaysPerGroup = 8;

    /// <summary>The maximum distance at which something can block light, in the kit's units.</summary>
    const float Reach = 1.3f;

    /// <summary>An edge is halved if the shade at its middle differs by more than this from the average of its ends.</summary>
    const float Visible = .05f;

    /// <summary>The length above which the first two rounds of <see cref="Bake"/> halve every edge.</summary>
    /// <remarks>For shorter edges, and in later rounds, <see cref="IsUneven"/> decides. It checks only the middle of an edge.</remarks>
    const float LongEdge = 1.1f;

    /// <summary>The number of steps per unit to which positions are rounded before they are compared, and the same for normals.</summary>
    const float PointPrecision = 500, NormalPrecision = 20;

    /// <summary>Directions on a hemisphere whose top is at +z, with more of them near the top.</summary>
    /// <remarks>The directions are sorted, so that eight consecutive rays hit similar things.</remarks>
    static readonly Vector3[] Sky = [.. Enumerable.Range(0, Rays).Select(ray =>
    {
        // With the golden angle between two rays, they are spread evenly.
        const float goldenAngle = 2.39996f;
        float spread = (ray + .5f) / Rays;
        var (sin, cos) = MathF.SinCos(ray * goldenAngle);
        return new Vector3(cos * MathF.Sqrt(spread), sin * MathF.Sqrt(spread), MathF.Sqrt(1 - spread));
    }).OrderBy(direction => MathF.Atan2(direction.Y, direction.X))];

    readonly Soup _soup;
    readonly RayTree _tree;

    /// <summary>The results of <see cref="OpennessAtCorner"/>, by rounded position and normal.</summary>
    readonly Dictionary<(Vector3, Vector3), float> _known = [];

    SoftShade(Soup soup)
    {
        _soup = soup;
        _tree = new(soup.Positions);
    }

    /// <summary>Creates an instance for the triangles after a split. The model's shape is still the same, so earlier results are used again.</summary>
    SoftShade(Soup finer, SoftShade earlier)
    {
        _soup = finer;
        _tree = earlier._tree;
        _known = earlier._known;
    }

    /// <summary>Returns the triangles of a model, darkened in corners and on undersides. Halves edges along which the shade is uneven.</summary>
    /// <param name="soup">The triangles. If no edge is halved, these are darkened themselves and returned.</param>
    /// <param name="strength">How dark the shade is, from 0 to 1. With 0, the colours stay unchanged.</param>
    /// <param name="shortestEdge">Edges aren't halved if their halves would be shorter than this.</param>
    /// <param name="splits">How many times an edge may be halved.</param>
    /// <param name="viewer">The direction from the model to a distant viewer. Triangles that face away aren't darkened. Null darkens all.</param>
    public static Soup Bake(Soup soup, float strength, float shortestEdge, int splits, Vector3? viewer = null)
    {
        var shade = new SoftShade(soup);
        for (int round = 0; round < splits; round++)
            if (shade.Split(shortestEdge, round) is { } finer)
                shade = new(finer, shade);
            else
                break;
        shade.Darken(strength, viewer);
        return shade._soup;
    }

    void Darken(float strength, Vector3? viewer)
    {
        for (int i = 0; i < _soup.Positions.Count; i++)
        {
            if (viewer != null && Vector3.Dot(Face(i / 3), viewer.Value) < 0)
                continue;
            float light = 1 - strength * (1 - OpennessAtCorner(i));
            var paint = _soup.Paints[i];
            // Shaded areas are a little warmer than others.
            _soup.Paints[i] = new(paint.R * MathF.Pow(light, .85f), paint.G * light, paint.B * MathF.Pow(light, .95f));
        }
    }

    /// <summary>Returns the direction in which the front of a triangle points.</summary>
    Vector3 Face(int triangle)
    {
        var (a, b, c) = (_soup.Positions[triangle * 3], _soup.Positions[triangle * 3 + 1], _soup.Positions[triangle * 3 + 2]);
        return Vector3.Cross(b - a, c - a);
    }

    /// <summary>Halves edges along which the shade changes unevenly and, in the first two rounds, all long edges. Returns null if there are none.</summary>
    Soup? Split(float shortestEdge, int round)
    {
        var uneven = new HashSet<(Vector3, Vector3)>();
        for (int corner = 0; corner < _soup.Positions.Count; corner++)
        {
            int next = corner / 3 * 3 + (corner + 1) % 3;
            Vector3 a = _soup.Positions[corner], b = _soup.Positions[next];
            float length = Vector3.Distance(a, b);
            if (length < shortestEdge * 2 || uneven.Contains(Edge(a, b)))
                continue;
            if (length > LongEdge && round < 2 || IsUneven(corner, next))
                uneven.Add(Edge(a, b));
        }
        if (uneven.Count == 0)
            return null;

        var finer = new Soup();
        for (int triangle = 0; triangle < _soup.Count; triangle++)
            SplitTriangle(finer, triangle, uneven);
        return finer;
    }

    bool IsUneven(int corner, int next)
    {
        var middle = Towards((_soup.Positions[corner] + _soup.Positions[next]) / 2, corner / 3);
        float between = Openness(middle, Vector3.Normalize(_soup.Normals[corner] + _soup.Normals[next]));
        return MathF.Abs(between - (OpennessAtCorner(corner) + OpennessAtCorner(next)) / 2) > Visible;
    }

    /// <summary>Adds a triangle to the finer model, divided into up to four smaller ones.</summary>
    void SplitTriangle(Soup finer, int triangle, HashSet<(Vector3, Vector3)> uneven)
    {
        // Corners and edges are numbered like this, and start again at 0 after 2:
        //
        //          1
        //    e0   / \   e1
        //        /   \
        //       0 --- 2
        //          e2
        (Vector3 At, Vector3 Normal) Corner(int i) => (_soup.Positions[triangle * 3 + i % 3], _soup.Normals[triangle * 3 + i % 3]);
        (Vector3, Vector3) Middle(int edge) => ((Corner(edge).At + Corner(edge + 1).At) / 2, Vector3.Normalize(Corner(edge).Normal + Corner(edge + 1).Normal));
        bool IsSplit(int edge) => uneven.Contains(Edge(Corner(edge).At, Corner(edge + 1).At));
        void Add((Vector3, Vector3) a, (Vector3, Vector3) b, (Vector3, Vector3) c) => finer.Add(a, b, c, _soup.Paints[triangle * 3], _soup.Parts[triangle]);

        int count = (IsSplit(0) ? 1 : 0) + (IsSplit(1) ? 1 : 0) + (IsSplit(2) ? 1 : 0);
        // The edge that differs from the other two: the only one to halve, or the only one to keep.
        int odd = count is 1 or 2 ? Enumerable.Range(0, 3).First(edge => IsSplit(edge) == (count == 1)) : 0;
        switch (count)
        {
            case 0:
                Add(Corner(0), Corner(1), Corner(2));
                break;
            case 1:
                Add(Corner(odd), Middle(odd), Corner(odd + 2));
                Add(Middle(odd), Corner(odd + 1), Corner(odd + 2));
                break;
            case 2:
                Add(Corner(odd), Corner(odd + 1), Middle(odd + 1));
                Add(Corner(odd), Middle(odd + 1), Middle(odd + 2));
                Add(Middle(odd + 2), Middle(odd + 1), Corner(odd + 2));
                break;
            case 3:
                Add(Corner(0), Middle(0), Middle(2));
                Add(Middle(0), Corner(1), Middle(1));
                Add(Middle(2), Middle(1), Corner(2));
                Add(Middle(0), Middle(1), Middle(2));
                break;
        }
    }

    /// <summary>Returns a key for an edge that is the same for both triangles at this edge.</summary>
    static (Vector3, Vector3) Edge(Vector3 a, Vector3 b)
    {
        (a, b) = (Vector3.Round(a * PointPrecision), Vector3.Round(b * PointPrecision));
        bool inOrder = a.X != b.X ? a.X < b.X : a.Y != b.Y ? a.Y < b.Y : a.Z < b.Z;
        return inOrder ? (a, b) : (b, a);
    }

    /// <summary>Returns how much light reaches a triangle's corner, from 0 to 1. Corners with the same position and the same normal share the result.</summary>
    float OpennessAtCorner(int corner)
    {
        var key = (Vector3.Round(_soup.Positions[corner] * PointPrecision), Vector3.Round(_soup.Normals[corner] * NormalPrecision));
        if (!_known.TryGetValue(key, out float open))
            _known[key] = open = Openness(Towards(_soup.Positions[corner], corner / 3), _soup.Normals[corner]);
        return open;
    }

    /// <summary>Moves a point slightly towards the middle of its triangle, so that a wall at the triangle's edge doesn't hide it completely.</summary>
    Vector3 Towards(Vector3 point, int triangle)
    {
        var middle = (_soup.Positions[triangle * 3] + _soup.Positions[triangle * 3 + 1] + _soup.Positions[triangle * 3 + 2]) / 3;
        return point + (middle - point) * .02f;
    }

    /// <summary>Returns how much light reaches a point: 1 under the open sky, 0 if it is enclosed.</summary>
    float Openness(Vector3 at, Vector3 normal)
    {
        var side = Vector3.Normalize(Vector3.Cross(MathF.Abs(normal.Y) > .9f ? Vector3.UnitX : Vector3.UnitY, normal));
        var up = Vector3.Cross(normal, side);
        // Surfaces that are closer than this don't shade each other, such as a window and the light behind it.
        var start = at + normal * .015f;
        float open = 0;
        Span<Vector3> directions = stackalloc Vector3[RaysPerGroup];
        Span<float> farthest = stackalloc float[RaysPerGroup];
        for (int first = 0; first < Rays; first += RaysPerGroup)
        {
            for (int i = 0; i < RaysPerGroup; i++)
            {
                var sky = Sky[first + i];
                // The small offset avoids coordinates that are exactly 0, because 1 is divided by them.
                directions[i] = side * sky.X + up * sky.Y + normal * sky.Z + new Vector3(1e-6f);
                // The ground blocks rays that point downwards.
                farthest[i] = directions[i].Y < -1e-4f ? Math.Clamp(-start.Y / directions[i].Y, 0, Reach) : Reach;
            }
            var distances = Vector256.Create<float>(farthest);
            _tree.Hit(start, new EightRays(directions), ref distances);
            open += Vector256.Sum(distances);
        }
        return open / Reach / Rays;
    }
}
