using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Engine;

namespace Corvane.Bake.Models;

/// <summary>Finds what a ray hits among many triangles: a tree of boxes, each holding two smaller ones or a few triangles.</summary>
sealed class RayTree
{
    const int FewTriangles = 4;

    /// <param name="First">The second child, or the first triangle of a leaf.</param>
    /// <param name="Count">0 for a box of boxes; its first child follows it directly.</param>
    readonly record struct Node(Vector3 Low, Vector3 High, int First, int Count);

    readonly record struct Triangle(Vector3 Corner, Vector3 EdgeA, Vector3 EdgeB, int Index);

    readonly List<Node> _nodes = [];
    readonly Triangle[] _triangles;

    public RayTree(IReadOnlyList<Vector3> corners)
    {
        _triangles = new Triangle[corners.Count / 3];
        for (int i = 0; i < _triangles.Length; i++)
            _triangles[i] = new(corners[i * 3], corners[i * 3 + 1] - corners[i * 3], corners[i * 3 + 2] - corners[i * 3], i);
        if (_triangles.Length > 0) Build(0, _triangles.Length);
    }

    void Build(int first, int count)
    {
        var all = Bounds.Empty;
        foreach (ref var triangle in _triangles.AsSpan(first, count)) all = all.Join(Box(triangle));
        var (low, high) = all;
        if (count <= FewTriangles)
        {
            _nodes.Add(new(low, high, first, count));
            return;
        }
        var size = high - low;
        int axis = size.X > size.Y && size.X > size.Z ? 0 : size.Y > size.Z ? 1 : 2;
        _triangles.AsSpan(first, count).Sort((a, b) => Middle(a, axis).CompareTo(Middle(b, axis)));
        int near = BestCut(_triangles.AsSpan(first, count));
        int self = _nodes.Count;
        _nodes.Add(default);
        Build(first, near);
        _nodes[self] = new(low, high, _nodes.Count, 0);
        Build(first + near, count - near);
    }

    /// <summary>Where to part sorted triangles so that a ray meets few: small boxes count more than equal numbers.</summary>
    static int BestCut(ReadOnlySpan<Triangle> triangles)
    {
        var areas = new float[triangles.Length];
        var box = Bounds.Empty;
        for (int i = triangles.Length - 1; i > 0; i--) areas[i] = Area(box = box.Join(Box(triangles[i])));
        box = Bounds.Empty;
        (float least, int best) = (float.MaxValue, triangles.Length / 2);
        for (int i = 1; i < triangles.Length; i++)
        {
            float cost = Area(box = box.Join(Box(triangles[i - 1]))) * i + areas[i] * (triangles.Length - i);
            if (cost < least) (least, best) = (cost, i);
        }
        return best;
    }

    static Bounds Box(in Triangle triangle)
    {
        var (a, b, c) = (triangle.Corner, triangle.Corner + triangle.EdgeA, triangle.Corner + triangle.EdgeB);
        return new(Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
    }

    static float Area(Bounds box) => box.Size.X * box.Size.Y + box.Size.Y * box.Size.Z + box.Size.Z * box.Size.X;

    static float Middle(in Triangle triangle, int axis) => triangle.Corner[axis] * 3 + triangle.EdgeA[axis] + triangle.EdgeB[axis];

    /// <summary>How far it is to the nearest triangle, at most <paramref name="farthest"/>.</summary>
    /// <param name="triangle">Which one, or -1.</param>
    /// <param name="seesBacks">False passes through faces that look away, as a camera does.</param>
    public float Hit(Vector3 origin, Vector3 direction, float farthest, out int triangle, bool seesBacks = true)
    {
        triangle = -1;
        if (_nodes.Count == 0) return farthest;
        var inverse = Vector3.One / direction;
        Span<int> open = stackalloc int[64];
        int count = 1;
        open[0] = 0;
        var nodes = CollectionsMarshal.AsSpan(_nodes);
        while (count > 0)
        {
            int index = open[--count];
            ref var node = ref nodes[index];
            var (a, b) = ((node.Low - origin) * inverse, (node.High - origin) * inverse);
            var (enter, leave) = (Vector3.Min(a, b), Vector3.Max(a, b));
            if (MathF.Max(MathF.Max(enter.X, enter.Y), MathF.Max(enter.Z, 0)) > MathF.Min(MathF.Min(leave.X, leave.Y), MathF.Min(leave.Z, farthest))) continue;
            if (node.Count == 0)
            {
                // The nearer box first: what is hit there often spares the other.
                bool isFirstNearer = Vector3.Dot(nodes[node.First].Low + nodes[node.First].High - nodes[index + 1].Low - nodes[index + 1].High, direction) > 0;
                open[count++] = isFirstNearer ? node.First : index + 1;
                open[count++] = isFirstNearer ? index + 1 : node.First;
                continue;
            }
            foreach (ref var candidate in _triangles.AsSpan(node.First, node.Count))
            {
                float distance = Distance(candidate, origin, direction, seesBacks);
                if (distance > 1e-4f && distance < farthest) (farthest, triangle) = (distance, candidate.Index);
            }
        }
        return farthest;
    }

    /// <summary>Eight rays from one point at once, which takes little longer than one.</summary>
    /// <param name="farthest">In: how far each ray looks. Out: how far it came.</param>
    public void Hit(Vector3 origin, in EightRays rays, ref Vector256<float> farthest)
    {
        if (_nodes.Count == 0) return;
        Span<int> open = stackalloc int[64];
        int count = 1;
        open[0] = 0;
        var nodes = CollectionsMarshal.AsSpan(_nodes);
        while (count > 0)
        {
            int index = open[--count];
            ref var node = ref nodes[index];
            if (!rays.MeetAny(node.Low - origin, node.High - origin, farthest)) continue;
            if (node.Count == 0)
            {
                open[count++] = node.First;
                open[count++] = index + 1;
                continue;
            }
            foreach (ref var triangle in _triangles.AsSpan(node.First, node.Count))
                farthest = rays.Shorten(farthest, origin - triangle.Corner, triangle.EdgeA, triangle.EdgeB);
        }
    }

    /// <summary>Negative when the ray misses it.</summary>
    static float Distance(in Triangle triangle, Vector3 origin, Vector3 direction, bool seesBacks)
    {
        var across = Vector3.Cross(direction, triangle.EdgeB);
        float slant = Vector3.Dot(triangle.EdgeA, across);
        if (MathF.Abs(slant) < 1e-10f || slant < 0 && !seesBacks) return -1;
        var offset = origin - triangle.Corner;
        float u = Vector3.Dot(offset, across) / slant;
        if (u is < 0 or > 1) return -1;
        var up = Vector3.Cross(offset, triangle.EdgeA);
        float v = Vector3.Dot(direction, up) / slant;
        return v < 0 || u + v > 1 ? -1 : Vector3.Dot(triangle.EdgeB, up) / slant;
    }
}
