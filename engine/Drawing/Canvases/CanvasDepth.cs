namespace Engine;

/// <summary>Computes depths with which a canvas is drawn in the order of its tree, while the front of each model still hides its back.</summary>
/// <remarks>
/// <para>Each model gets its own thin slice of the depth range, in front of the slice of the model before it. On a canvas that stands in the world,
/// the slices lie close to the canvas, so that other objects can be in front of it or behind it. On all other canvases, the slices divide the whole
/// depth range, and the depth buffer is cleared first.</para>
/// <para>Within a slice, the new z of a point is a linear function of its position in clip space. So a slice is described by a vector: the factors
/// for x, y, z and w.</para>
/// <para>This is a struct, because each canvas needs a new one in every frame. <see cref="Next"/> changes it, so pass it by reference.</para>
/// </remarks>
struct CanvasDepth
{
    const int Slices = 200;

    /// <summary>The depth of the farthest slice if the slices divide the whole range. The nearest one has the same depth with a minus sign.</summary>
    const float Farthest = .9f;

    /// <summary>The slice at the smallest possible depth, in front of everything else: z becomes -w, whatever the position of the point is.</summary>
    /// <remarks>Flat graphics can use it although they come between models: they don't change the depth buffer, so a later model still covers them.</remarks>
    public static readonly Vector4 Front = new(0, 0, 0, -1);

    readonly bool _inWorld;

    /// <summary>The plane of the canvas in clip space, as the result of <see cref="PlaneThrough"/>.</summary>
    readonly Vector3 _plane;

    /// <summary>The distance from one slice to the next.</summary>
    readonly float _step;

    /// <summary>The factor by which the distances of a model's points from the canvas are reduced, so that they fit into half a slice.</summary>
    readonly float _squeeze;

    /// <summary>The index of the current slice, from the back.</summary>
    int _slice;

    /// <param name="toClip">The transformation from the canvas to clip space.</param>
    /// <param name="inWorld">Whether the canvas stands in the world, where other objects can be in front of it.</param>
    public CanvasDepth(in Matrix4x4 toClip, bool inWorld)
    {
        _inWorld = inWorld;
        // Begins after the last slice, so that the first call of Next asks for a cleared depth buffer.
        _slice = inWorld ? 0 : Slices;

        // The directions of the canvas's axes and its origin, in clip space.
        Vector4 x = new(toClip.M11, toClip.M12, toClip.M13, toClip.M14), y = new(toClip.M21, toClip.M22, toClip.M23, toClip.M24);
        Vector4 z = new(toClip.M31, toClip.M32, toClip.M33, toClip.M34), origin = new(toClip.M41, toClip.M42, toClip.M43, toClip.M44);
        _plane = PlaneThrough(x, y, origin);

        float depth = DepthOfModels(y, z, origin);
        _step = (inWorld ? depth : 2 * Farthest) / Slices;
        _squeeze = depth > 0 ? _step / 2 / depth : 0;
    }

    /// <summary>The slice for flat graphics.</summary>
    public readonly Vector4 ForGraphics => _inWorld ? At(_slice + .5f) : Front;

    /// <summary>Like <see cref="ForGraphics"/>, but for models. It keeps small differences in depth, so that the front of a model hides its back.</summary>
    public readonly Vector4 ForRenderers => At(_slice);

    /// <summary>Moves on to the next depth slice. Returns false if none was left; the caller must then clear the depth buffer before the next draw.</summary>
    /// <remarks>In the world, slices never run out: further ones lie farther in front of the canvas, so that they can cover objects that are there.</remarks>
    public bool Next()
    {
        _slice++;
        if (_slice < Slices || _inWorld)
            return true;
        _slice = 0;
        return false;
    }

    /// <summary>Returns the factors for the new z of a point: start + (z - z of the plane) * squeeze - slice * step.</summary>
    /// <remarks>The start is the plane itself, or the farthest depth if the slices divide the whole range.</remarks>
    readonly Vector4 At(float slice)
    {
        // The z of the plane at the point, as in OnPlane, or the farthest depth.
        var start = _inWorld ? new Vector4(_plane.X, _plane.Y, 0, _plane.Z) : new(0, 0, 0, Farthest);
        // The point's z, minus that of the plane.
        var fromPlane = new Vector4(-_plane.X, -_plane.Y, 1, -_plane.Z);
        return fromPlane * _squeeze + start - new Vector4(0, 0, 0, slice * _step);
    }

    /// <summary>Returns how far models reach from the plane of the canvas, as a difference in depth.</summary>
    /// <remarks>Assumes that they reach at most half the height of the view in front of the canvas and behind it.</remarks>
    readonly float DepthOfModels(Vector4 y, Vector4 z, Vector4 origin)
    {
        float viewHeight = 2 * MathF.Abs(origin.W) / MathF.Max(new Vector2(y.X, y.Y).Length(), 1e-9f);
        var farthestPoint = origin + z * (viewHeight / 2);
        return MathF.Abs(farthestPoint.Z - OnPlane(farthestPoint)) / MathF.Max(MathF.Abs(farthestPoint.W), 1e-6f);
    }

    /// <summary>Returns the z that a point would have on the plane of the canvas.</summary>
    readonly float OnPlane(Vector4 p) => Vector3.Dot(_plane, new(p.X, p.Y, p.W));

    /// <summary>Returns the numbers a, b and c for which z = ax + by + cw is true for three points, and so for the whole plane through them.</summary>
    static Vector3 PlaneThrough(Vector4 p, Vector4 q, Vector4 r)
    {
        Vector3 a = new(p.X, p.Y, p.W), b = new(q.X, q.Y, q.W), c = new(r.X, r.Y, r.W);
        float volume = Vector3.Dot(a, Vector3.Cross(b, c));
        // The camera sees the plane exactly from its edge, so no pixel of it is visible.
        if (volume == 0)
            return default;
        return (p.Z * Vector3.Cross(b, c) + q.Z * Vector3.Cross(c, a) + r.Z * Vector3.Cross(a, b)) / volume;
    }
}
