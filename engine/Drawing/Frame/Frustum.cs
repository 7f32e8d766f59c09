using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>The part of the world that a view shows, bounded by six planes. All planes are tested at once.</summary>
readonly struct Frustum
{
    /// <summary>The coefficients of the planes, one plane per element. The last two elements repeat the near and the far plane.</summary>
    readonly Vector256<float> _x, _y, _z, _distance;

    /// <param name="viewProjection">The transformation from the world to clip space, with depths from -1 to 1.</param>
    public Frustum(in Matrix4x4 viewProjection)
    {
        var m = Matrix4x4.Transpose(viewProjection);
        Vector4 x = new(m.M11, m.M12, m.M13, m.M14), y = new(m.M21, m.M22, m.M23, m.M24);
        Vector4 z = new(m.M31, m.M32, m.M33, m.M34), w = new(m.M41, m.M42, m.M43, m.M44);
        Vector4 left = Normalize(w + x), right = Normalize(w - x), bottom = Normalize(w + y), top = Normalize(w - y),
            near = Normalize(w + z), far = Normalize(w - z);
        _x = Vector256.Create(left.X, right.X, bottom.X, top.X, near.X, far.X, near.X, far.X);
        _y = Vector256.Create(left.Y, right.Y, bottom.Y, top.Y, near.Y, far.Y, near.Y, far.Y);
        _z = Vector256.Create(left.Z, right.Z, bottom.Z, top.Z, near.Z, far.Z, near.Z, far.Z);
        _distance = Vector256.Create(left.W, right.W, bottom.W, top.W, near.W, far.W, near.W, far.W);
    }

    public bool Touches(in Bounds box)
    {
        if (box.IsEmpty)
            return false;
        Vector3 center = (box.Min + box.Max) / 2, half = (box.Max - box.Min) / 2;
        // How far the box extends from its centre towards the inside of the frustum, for each plane.
        var reach = Vector256.Abs(_x) * half.X + Vector256.Abs(_y) * half.Y + Vector256.Abs(_z) * half.Z;
        return Vector256.GreaterThanOrEqualAll(Distances(center) + reach, Vector256<float>.Zero);
    }

    public bool Touches(Vector3 center, float radius) => Vector256.GreaterThanOrEqualAll(Distances(center), Vector256.Create(-radius));

    Vector256<float> Distances(Vector3 point) => _x * point.X + _y * point.Y + _z * point.Z + _distance;

    static Vector4 Normalize(Vector4 plane) => plane / plane.AsVector3().Length();
}
