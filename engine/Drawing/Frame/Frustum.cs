namespace Engine;

/// <summary>The room that a camera sees, as six planes that face inwards.</summary>
readonly struct Frustum
{
    readonly Vector4 _left, _right, _bottom, _top, _near, _far;

    /// <param name="viewProjection">From the world to OpenGL's cube from -1 to 1.</param>
    public Frustum(in Matrix4x4 viewProjection)
    {
        var m = Matrix4x4.Transpose(viewProjection);
        Vector4 x = new(m.M11, m.M12, m.M13, m.M14), y = new(m.M21, m.M22, m.M23, m.M24);
        Vector4 z = new(m.M31, m.M32, m.M33, m.M34), w = new(m.M41, m.M42, m.M43, m.M44);
        _left = Normalize(w + x);
        _right = Normalize(w - x);
        _bottom = Normalize(w + y);
        _top = Normalize(w - y);
        _near = Normalize(w + z);
        _far = Normalize(w - z);
    }

    public bool Touches(in Bounds box)
    {
        if (box.IsEmpty)
            return false;
        var center = new Vector4((box.Min + box.Max) / 2, 1);
        var half = new Vector4((box.Max - box.Min) / 2, 0);
        return Reaches(_left, center, half) && Reaches(_right, center, half) && Reaches(_bottom, center, half)
            && Reaches(_top, center, half) && Reaches(_near, center, half) && Reaches(_far, center, half);
    }

    public bool Touches(Vector3 center, float radius)
    {
        var at = new Vector4(center, 1);
        return Vector4.Dot(_left, at) >= -radius && Vector4.Dot(_right, at) >= -radius && Vector4.Dot(_bottom, at) >= -radius
            && Vector4.Dot(_top, at) >= -radius && Vector4.Dot(_near, at) >= -radius && Vector4.Dot(_far, at) >= -radius;
    }

    static bool Reaches(Vector4 plane, Vector4 center, Vector4 half) =>
        Vector4.Dot(plane, center) + Vector4.Dot(Vector4.Abs(plane), half) >= 0;

    static Vector4 Normalize(Vector4 plane) => plane / plane.AsVector3().Length();
}
