namespace Engine;

/// <summary>Computes depths with which a canvas is drawn in the order of its tree, while the front of each model still hides its back.</summary>
/// <remarks>
/// <para>Each model gets its own thin slice of the depth range, in front of the slice of the model before it. On a canvas that stands in the world,
/// the slices lie close to the canvas, so that other objects can be in front of it or behind it. On all other canvases, the slices divide the whole
/// depth range, and the depth buffer is cleared first.</para>
/// <para>Within a slice, the new z of a point is a linear function of its position in clip space. So a slice is described by a vector: the factors
/// for x, y, z and w.</para>
/// </remarks>
struct CanvasDepth
{
    const int Slices = 200;

    /// <summary>The slice with the smallest possible depth, in front of everything else. The remarks of the type explain why a slice is a vector.</summary>
    static readonly Vector4 Front = new(0, 0, 0, -1);

    readonly Vector3 _plane;
    readonly bool _inWorld;
    readonly float _squeeze, _step;
    int _slice;

    /// <param name="toClip">The transformation from the canvas to clip space.</param>
    /// <param name="inWorld">Whether the canvas stands in the world, where other objects can be in front of it.</param>
    public CanvasDepth(in Matrix4x4 toClip, bool inWorld)
    {
        _inWorld = inWorld;
        _slice = inWorld ? 0 : Slices;
        Vector4 x = new(toClip.M11, toClip.M12, toClip.M13, toClip.M14), y = new(toClip.M21, toClip.M22, toClip.M23, toClip.M24);
        Vector4 z = new(toClip.M31, toClip.M32, toClip.M33, toClip.M34), middle = new(toClip.M41, toClip.M42, toClip.M43, toClip.M44);
        _plane = PlaneThrough(x, y, middle);

        // Assumes that models reach at most half the height of the view in front of the canvas and behind it.
        float viewHeight = 2 * MathF.Abs(middle.W) / MathF.Max(new Vector2(y.X, y.Y).Length(), 1e-9f);
        var front = middle + z * (viewHeight / 2);
        float depth = MathF.Abs(front.Z - OnPlane(front)) / MathF.Max(MathF.Abs(front.W), 1e-6f);
        _step = inWorld ? depth / Slices : 1.8f / Slices;
        _squeeze = depth > 0 ? _step / 2 / depth : 0;
    }

    /// <summary>The slice for flat graphics. The remarks of the type explain why a slice is a vector.</summary>
    public readonly Vector4 ForGraphics => _inWorld ? At(_slice + .5f) : Front;

    /// <summary>Like <see cref="ForGraphics"/>, but for models. It keeps small differences in depth, so that the front of a model hides its back.</summary>
    public readonly Vector4 ForRenderers => At(_slice);

    /// <summary>Moves on to the next depth slice. Returns false if none was left; the caller must then clear the depth buffer before the next draw.</summary>
    public bool Next()
    {
        _slice++;
        if (_slice < Slices || _inWorld)
            return true;
        _slice = 0;
        return false;
    }

    readonly Vector4 At(float slice)
    {
        var own = new Vector4(-_plane.X, -_plane.Y, 1, -_plane.Z) * _squeeze;
        var start = _inWorld ? new Vector4(_plane.X, _plane.Y, 0, _plane.Z) : new(0, 0, 0, .9f);
        return own + start - new Vector4(0, 0, 0, slice * _step);
    }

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
