using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Corvane.Bake.Models;

/// <summary>Finds out how far rays get before they hit a model. This is fast even if the model has many triangles.</summary>
/// <remarks>The triangles are in a tree of boxes. Each box contains two smaller boxes or a few triangles.</remarks>
sealed class RayTree
{
    const int FewTriangles = 4;

    /// <summary>A box of the tree.</summary>
    /// <param name="First">The index of the first triangle, or of the second of two smaller boxes. The first of them directly follows this box.</param>
    /// <param name="Count">The number of triangles, or 0 if the box contains two smaller boxes.</param>
    readonly record struct Node(Vector3 Low, Vector3 High, int First, int Count);

    readonly record struct Triangle(Vector3 Corner, Vector3 EdgeA, Vector3 EdgeB);

    readonly record struct Box(Vector3 Low, Vector3 High)
    {
        public static Box Empty => new(new(float.PositiveInfinity), new(float.NegativeInfinity));

        public float Surface
        {
            get
            {
                var size = High - Low;
                return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
            }
        }

        public Box Join(in Triangle triangle)
        {
            var (a, b, c) = (triangle.Corner, triangle.Corner + triangle.EdgeA, triangle.Corner + triangle.EdgeB);
            return new(Vector3.Min(Vector3.Min(Low, a), Vector3.Min(b, c)), Vector3.Max(Vector3.Max(High, a), Vector3.Max(b, c)));
        }
    }

    readonly List<Node> _nodes = [];
    readonly Triangle[] _triangles;

    public RayTree(IReadOnlyList<Vector3> corners)
    {
        _triangles = new Triangle[corners.Count / 3];
        for (int i = 0; i < _triangles.Length; i++)
            _triangles[i] = new(corners[i * 3], corners[i * 3 + 1] - corners[i * 3], corners[i * 3 + 2] - corners[i * 3]);
        if (_triangles.Length > 0)
            Build(0, _triangles, new float[_triangles.Length]);
    }

    /// <summary>Adds a box for some triangles, and all smaller boxes inside it.</summary>
    /// <param name="first">The index of the first triangle.</param>
    /// <param name="triangles">The triangles in the box.</param>
    /// <param name="scratch">A buffer with one entry for each triangle. Its contents don't matter.</param>
    void Build(int first, Span<Triangle> triangles, Span<float> scratch)
    {
        var box = Box.Empty;
        foreach (ref var triangle in triangles)
            box = box.Join(triangle);
        if (triangles.Length <= FewTriangles)
        {
            _nodes.Add(new(box.Low, box.High, first, triangles.Length));
            return;
        }
        var size = box.High - box.Low;
        int axis = size.X > size.Y && size.X > size.Z ? 0 : size.Y > size.Z ? 1 : 2;
        for (int i = 0; i < triangles.Length; i++)
            scratch[i] = triangles[i].Corner[axis] * 3 + triangles[i].EdgeA[axis] + triangles[i].EdgeB[axis];
        scratch.Sort(triangles);
        int near = BestCut(triangles, scratch);
        int self = _nodes.Count;
        _nodes.Add(default);
        Build(first, triangles[..near], scratch[..near]);
        _nodes[self] = new(box.Low, box.High, _nodes.Count, 0);
        Build(first + near, triangles[near..], scratch[near..]);
    }

    /// <summary>Returns the index at which to divide sorted triangles. Rays are fastest if the boxes are small, even if one contains more triangles.</summary>
    static int BestCut(ReadOnlySpan<Triangle> triangles, Span<float> surfaces)
    {
        var box = Box.Empty;
        for (int i = triangles.Length - 1; i > 0; i--)
            surfaces[i] = (box = box.Join(triangles[i])).Surface;
        box = Box.Empty;
        (float least, int best) = (float.MaxValue, triangles.Length / 2);
        // At least a fifth of the triangles go to each side, which keeps the tree shallow.
        int fewest = triangles.Length / 5;
        for (int i = 1; i <= triangles.Length - fewest; i++)
        {
            float cost = (box = box.Join(triangles[i - 1])).Surface * i + surfaces[i] * (triangles.Length - i);
            if (cost < least && i >= fewest)
                (least, best) = (cost, i);
        }
        return best;
    }

    /// <summary>Shortens eight rays to the first triangle that each of them hits. This takes hardly longer than for a single ray.</summary>
    /// <param name="origin">The start of all rays.</param>
    /// <param name="rays">The directions of the rays.</param>
    /// <param name="farthest">The length of each ray, which is shortened if it hits something.</param>
    public void Hit(Vector3 origin, in EightRays rays, ref Vector256<float> farthest)
    {
        if (_nodes.Count == 0)
            return;
        // Even a tree with a million triangles needs fewer entries.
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
