using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Engine;

namespace Corvane.Bake.Models;

/// <summary>Finds how far rays come among many triangles: a tree of boxes, each holding two smaller ones or a few triangles.</summary>
sealed class RayTree
{
    const int FewTriangles = 4;

    /// <param name="First">The second child, or the first triangle of a leaf.</param>
    /// <param name="Count">0 for a box of boxes; its first child follows it directly.</param>
    readonly record struct Node(Vector3 Low, Vector3 High, int First, int Count);

    readonly record struct Triangle(Vector3 Corner, Vector3 EdgeA, Vector3 EdgeB);

    readonly List<Node> _nodes = [];
    readonly Triangle[] _triangles;

    public RayTree(IReadOnlyList<Vector3> corners)
    {
        _triangles = new Triangle[corners.Count / 3];
        for (int i = 0; i < _triangles.Length; i++)
            _triangles[i] = new(corners[i * 3], corners[i * 3 + 1] - corners[i * 3], corners[i * 3 + 2] - corners[i * 3]);
        if (_triangles.Length > 0)
            Build(0, _triangles.Length);
    }

    void Build(int first, int count)
    {
        var all = Bounds.Empty;
        foreach (ref var triangle in _triangles.AsSpan(first, count))
            all = all.Join(Box(triangle));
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
        for (int i = triangles.Length - 1; i > 0; i--)
            areas[i] = Area(box = box.Join(Box(triangles[i])));
        box = Bounds.Empty;
        (float least, int best) = (float.MaxValue, triangles.Length / 2);
        // A fifth on the smaller side at least: that keeps the tree shallow.
        int fewest = triangles.Length / 5;
        for (int i = 1; i <= triangles.Length - fewest; i++)
        {
            float cost = Area(box = box.Join(Box(triangles[i - 1]))) * i + areas[i] * (triangles.Length - i);
            if (cost < least && i >= fewest)
                (least, best) = (cost, i);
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

    /// <summary>Follows eight rays from one point at once, which takes little longer than one.</summary>
    /// <param name="farthest">In: how far each ray looks. Out: how far it came.</param>
    public void Hit(Vector3 origin, in EightRays rays, ref Vector256<float> farthest)
    {
        if (_nodes.Count == 0)
            return;
        // Deeper than any tree of a million triangles.
        Span<int> open = stackalloc int[64];
        int count = 1;
        open[0] = 0;
        var nodes = CollectionsMarshal.AsSpan(_nodes);
        while (count > 0)
        {
            int index = open[--count];
            ref var node = ref nodes[index];
            if (!rays.MeetAny(node.Low - origin, node.High - origin, farthest))
                continue;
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
}
