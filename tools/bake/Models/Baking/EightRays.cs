using System.Runtime.Intrinsics;

namespace Corvane.Bake.Models;

/// <summary>The directions of eight rays that start at the same point. Their hits are calculated in parallel.</summary>
readonly struct EightRays
{
    readonly Vector256<float> _x, _y, _z, _inverseX, _inverseY, _inverseZ;

    public EightRays(ReadOnlySpan<Vector3> directions)
    {
        Span<float> x = stackalloc float[8], y = stackalloc float[8], z = stackalloc float[8];
        for (int i = 0; i < 8; i++)
            (x[i], y[i], z[i]) = (directions[i].X, directions[i].Y, directions[i].Z);
        (_x, _y, _z) = (Vector256.Create<float>(x), Vector256.Create<float>(y), Vector256.Create<float>(z));
        (_inverseX, _inverseY, _inverseZ) = (Vector256<float>.One / _x, Vector256<float>.One / _y, Vector256<float>.One / _z);
    }

    /// <summary>Whether any of the rays meets a box.</summary>
    /// <param name="low">The box's corner with the lowest coordinates, relative to the start of the rays.</param>
    /// <param name="high">The box's corner with the highest coordinates, relative to the start of the rays.</param>
    /// <param name="farthest">The length of each ray.</param>
    public bool MeetAny(Vector3 low, Vector3 high, Vector256<float> farthest)
    {
        var (enter, leave) = (Vector256<float>.Zero, farthest);
        Cut(_inverseX * low.X, _inverseX * high.X, ref enter, ref leave);
        Cut(_inverseY * low.Y, _inverseY * high.Y, ref enter, ref leave);
        Cut(_inverseZ * low.Z, _inverseZ * high.Z, ref enter, ref leave);
        return Vector256.LessThanOrEqualAny(enter, leave);
    }

    static void Cut(Vector256<float> a, Vector256<float> b, ref Vector256<float> enter, ref Vector256<float> leave)
    {
        enter = Vector256.Max(enter, Vector256.Min(a, b));
        leave = Vector256.Min(leave, Vector256.Max(a, b));
    }

    /// <summary>Returns the length of each ray after shortening those that hit a triangle.</summary>
    /// <param name="farthest">The length of each ray.</param>
    /// <param name="offset">The start of the rays, relative to a corner of the triangle.</param>
    /// <param name="edgeA">The edge from that corner to the second one.</param>
    /// <param name="edgeB">The edge from that corner to the third one.</param>
    public Vector256<float> Shorten(Vector256<float> farthest, Vector3 offset, Vector3 edgeA, Vector3 edgeB)
    {
        var acrossX = _y * edgeB.Z - _z * edgeB.Y;
        var acrossY = _z * edgeB.X - _x * edgeB.Z;
        var acrossZ = _x * edgeB.Y - _y * edgeB.X;
        var scale = Vector256<float>.One / (acrossX * edgeA.X + acrossY * edgeA.Y + acrossZ * edgeA.Z);
        // All rays start at the same point, so they share this value.
        var up = Vector3.Cross(offset, edgeA);
        var u = (acrossX * offset.X + acrossY * offset.Y + acrossZ * offset.Z) * scale;
        var v = (_x * up.X + _y * up.Y + _z * up.Z) * scale;
        var distance = scale * Vector3.Dot(edgeB, up);
        // A ray parallel to the triangle doesn't count as a hit, because its distance is infinite or NaN.
        var hits = Vector256.GreaterThanOrEqual(u, Vector256<float>.Zero)
            & Vector256.GreaterThanOrEqual(v, Vector256<float>.Zero)
            & Vector256.LessThanOrEqual(u + v, Vector256<float>.One)
            & Vector256.GreaterThan(distance, Vector256.Create(1e-4f))
            & Vector256.LessThan(distance, farthest);
        return Vector256.ConditionalSelect(hits, distance, farthest);
    }
}
