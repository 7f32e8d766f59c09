using System.Runtime.Intrinsics;

namespace Corvane.Bake.Models;

/// <summary>The directions of eight rays that start at one point, computed side by side.</summary>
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

    /// <param name="low">A box, seen from where the rays start.</param>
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

    /// <summary>Ends the rays at the triangle that hit it.</summary>
    /// <param name="offset">Where the rays start, seen from the triangle's corner.</param>
    public Vector256<float> Shorten(Vector256<float> farthest, Vector3 offset, Vector3 edgeA, Vector3 edgeB)
    {
        var acrossX = _y * edgeB.Z - _z * edgeB.Y;
        var acrossY = _z * edgeB.X - _x * edgeB.Z;
        var acrossZ = _x * edgeB.Y - _y * edgeB.X;
        var scale = Vector256<float>.One / (acrossX * edgeA.X + acrossY * edgeA.Y + acrossZ * edgeA.Z);
        // All rays start at one point, so this is the same for each.
        var up = Vector3.Cross(offset, edgeA);
        var u = (acrossX * offset.X + acrossY * offset.Y + acrossZ * offset.Z) * scale;
        var v = (_x * up.X + _y * up.Y + _z * up.Z) * scale;
        var distance = scale * Vector3.Dot(edgeB, up);
        // A ray along the triangle divides by zero, and fails every comparison.
        var hits = Vector256.GreaterThanOrEqual(u, Vector256<float>.Zero) & Vector256.GreaterThanOrEqual(v, Vector256<float>.Zero)
            & Vector256.LessThanOrEqual(u + v, Vector256<float>.One) & Vector256.GreaterThan(distance, Vector256.Create(1e-4f)) & Vector256.LessThan(distance, farthest);
        return Vector256.ConditionalSelect(hits, distance, farthest);
    }
}
