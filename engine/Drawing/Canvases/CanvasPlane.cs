namespace Engine;

/// <summary>The plane of a canvas, as the camera sees it.</summary>
/// <remarks>
/// The depth of a point is its z in clip space. It is described by four factors for the point's x, y, z and w, so that the shader can compute it as a dot
/// product. For example, (0, 0, 1, 0) is the point's real depth.
/// </remarks>
readonly struct CanvasPlane
{
    /// <summary>The numbers a, b and c for which z = ax + by + cw is true for all points of the plane, in clip space.</summary>
    readonly Vector3 _plane;

    /// <param name="toClip">The transformation from the canvas to clip space.</param>
    public CanvasPlane(in Matrix4x4 toClip)
    {
        // The directions of the canvas's axes and its origin, in clip space.
        Vector4 x = toClip.X, y = toClip.Y, z = toClip.Z, origin = toClip.W;
        _plane = PlaneThrough(x, y, origin);
        ModelDepth = MeasureModels(y, z, origin);
    }

    /// <summary>How far models on the canvas reach from its plane, forwards and backwards, as a difference in depth.</summary>
    public float ModelDepth { get; }

    /// <summary>The factors for the depth that the plane has at the same position on the screen as a point.</summary>
    public Vector4 Depth => new(_plane.X, _plane.Y, 0, _plane.Z);

    /// <summary>The factors for the difference between the depths of a point and of the plane.</summary>
    public Vector4 Distance => new(-_plane.X, -_plane.Y, 1, -_plane.Z);

    /// <summary>Calculates <see cref="ModelDepth"/>. Assumes that models reach at most half the height of the view from the canvas.</summary>
    float MeasureModels(Vector4 y, Vector4 z, Vector4 origin)
    {
        // In clip space, the distance from the centre of the view to its upper edge is w.
        float halfView = MathF.Abs(origin.W) / MathF.Max(new Vector2(y.X, y.Y).Length(), 1e-9f);
        var farthest = origin + z * halfView;
        float planeDepth = Vector3.Dot(_plane, new(farthest.X, farthest.Y, farthest.W));
        return MathF.Abs(farthest.Z - planeDepth) / MathF.Max(MathF.Abs(farthest.W), 1e-6f);
    }

    /// <summary>Solves z = ax + by + cw for three points, with Cramer's rule.</summary>
    static Vector3 PlaneThrough(Vector4 p, Vector4 q, Vector4 r)
    {
        Vector3 a = new(p.X, p.Y, p.W), b = new(q.X, q.Y, q.W), c = new(r.X, r.Y, r.W);
        float determinant = Vector3.Dot(a, Vector3.Cross(b, c));
        // The camera sees the plane exactly from its edge, so no pixel of it is visible.
        if (determinant == 0)
            return default;
        return (p.Z * Vector3.Cross(b, c) + q.Z * Vector3.Cross(c, a) + r.Z * Vector3.Cross(a, b)) / determinant;
    }
}
