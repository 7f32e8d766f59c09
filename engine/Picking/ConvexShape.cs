using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A rotated box or a triangle, with a test whether it touches another such shape.</summary>
/// <remarks>At least one of the two must be a box. Triangles that lie in the same plane would need further axes in <see cref="Touches"/>.</remarks>
readonly struct ConvexShape
{
    /// <summary>The corners. In the index of a box's corner, the lowest three bits tell on which side it is along the edges a, b and c.</summary>
    readonly Corners _corners;

    readonly int _count;

    /// <summary>The vectors along the edges. Three are enough for a box, because its other edges are parallel to them.</summary>
    readonly Vector3 _a, _b, _c;

    [InlineArray(8)]
    struct Corners
    {
        Vector3 _first;
    }

    ConvexShape(ReadOnlySpan<Vector3> corners, Vector3 a, Vector3 b, Vector3 c)
    {
        corners.CopyTo(_corners);
        _count = corners.Length;
        (_a, _b, _c) = (a, b, c);
        Bounds = Bounds.Empty;
        foreach (var corner in corners)
            Bounds = Bounds.Join(new(corner, corner));
    }

    public Bounds Bounds { get; }

    bool IsBox => _count == 8;

    public static ConvexShape Box(in Bounds box, in Matrix4x4 toWorld)
    {
        var start = Vector3.Transform(box.Min, toWorld);
        var size = box.Size;
        var x = Vector3.TransformNormal(new(size.X, 0, 0), toWorld);
        var y = Vector3.TransformNormal(new(0, size.Y, 0), toWorld);
        var z = Vector3.TransformNormal(new(0, 0, size.Z), toWorld);
        return new([start, start + x, start + y, start + x + y, start + z, start + x + z, start + y + z, start + x + y + z], x, y, z);
    }

    public static ConvexShape Triangle(Vector3 a, Vector3 b, Vector3 c) => new([a, b, c], b - a, c - b, a - c);

    /// <summary>The twelve edges of the shape, which must be a box.</summary>
    public IEnumerable<(Vector3 From, Vector3 To)> Lines
    {
        get
        {
            for (int corner = 0; corner < 8; corner++)
                for (int side = 1; side < 8; side <<= 1)
                    // Each edge leads to the corner whose index differs in one bit.
                    if ((corner & side) == 0)
                        yield return (_corners[corner], _corners[corner | side]);
        }
    }

    /// <summary>Returns whether two shapes touch. They don't if there is a gap between them along a face normal or the cross product of two edges.</summary>
    public bool Touches(in ConvexShape other)
    {
        foreach (var axis in FaceNormals())
            if (HasGap(other, axis))
                return false;
        foreach (var axis in other.FaceNormals())
            if (HasGap(other, axis))
                return false;
        foreach (var side in (ReadOnlySpan<Vector3>)[_a, _b, _c])
            foreach (var otherSide in (ReadOnlySpan<Vector3>)[other._a, other._b, other._c])
                if (HasGap(other, Vector3.Cross(side, otherSide)))
                    return false;
        return true;
    }

    /// <summary>Returns the directions at right angles to the faces. Opposite faces of a box share one.</summary>
    Vector3[] FaceNormals() => IsBox ? [Vector3.Cross(_a, _b), Vector3.Cross(_b, _c), Vector3.Cross(_c, _a)] : [Vector3.Cross(_a, _b)];

    bool HasGap(in ConvexShape other, Vector3 axis)
    {
        // The cross product of parallel edges is 0, so it can't be used as an axis.
        if (axis.LengthSquared() < 1e-12f)
            return false;
        var (min, max) = Project(axis);
        var (otherMin, otherMax) = other.Project(axis);
        return max < otherMin || otherMax < min;
    }

    /// <summary>Returns the range that the shape covers along an axis.</summary>
    (float Min, float Max) Project(Vector3 axis)
    {
        float min = float.PositiveInfinity, max = float.NegativeInfinity;
        for (int i = 0; i < _count; i++)
        {
            float at = Vector3.Dot(_corners[i], axis);
            min = MathF.Min(min, at);
            max = MathF.Max(max, at);
        }
        return (min, max);
    }
}
