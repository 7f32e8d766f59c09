namespace Engine;

/// <summary>Presses what stands on a canvas flat, so that the order of the tree decides what lies in front, while a model still hides its own far side.</summary>
/// <remarks>
/// <para>Each model gets a thin slice of depth of its own, nearer than the one before. On the screen and before a camera the slices
/// fill the whole depth, which is cleared first. In the world they lie on the canvas itself, so that other objects can stand before and behind it.</para>
/// <para>All this fits into one number for each part of a position, because depth on a plane follows from the place on the screen.</para>
/// </remarks>
struct CanvasDepth
{
    const int Slices = 200;

    /// <summary>Lies before everything.</summary>
    static readonly Vector4 Front = new(0, 0, 0, -1);

    readonly Vector3 _plane;
    readonly bool _inWorld;
    readonly float _squeeze, _step;
    int _slice;

    /// <param name="toClip">From the canvas to OpenGL's cube.</param>
    /// <param name="inWorld">Other objects can stand before it.</param>
    public CanvasDepth(in Matrix4x4 toClip, bool inWorld)
    {
        _inWorld = inWorld;
        _slice = inWorld ? 0 : Slices;
        Vector4 x = new(toClip.M11, toClip.M12, toClip.M13, toClip.M14), y = new(toClip.M21, toClip.M22, toClip.M23, toClip.M24);
        Vector4 z = new(toClip.M31, toClip.M32, toClip.M33, toClip.M34), middle = new(toClip.M41, toClip.M42, toClip.M43, toClip.M44);
        _plane = PlaneThrough(x, y, middle);

        // Models are taken to be no deeper than the view is high.
        float viewHeight = 2 * MathF.Abs(middle.W) / MathF.Max(new Vector2(y.X, y.Y).Length(), 1e-9f);
        var front = middle + z * (viewHeight / 2);
        float depth = MathF.Abs(front.Z - OnPlane(front)) / MathF.Max(MathF.Abs(front.W), 1e-6f);
        _step = inWorld ? depth / Slices : 1.8f / Slices;
        _squeeze = depth > 0 ? _step / 2 / depth : 0;
    }

    /// <summary>For graphics: multiplied with a position (x, y, z, w) before the camera, gives its z.</summary>
    public readonly Vector4 ForGraphics => _inWorld ? At(_slice + .5f) : Front;

    /// <summary>The same for what has depth of its own: up to half a slice to each side.</summary>
    public readonly Vector4 ForRenderers => At(_slice);

    /// <summary>Goes on to the next slice. False when there is none left, and the depth must be cleared.</summary>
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

    /// <summary>The numbers a, b, c with which z = ax + by + cw for all three points, and so for the whole plane.</summary>
    static Vector3 PlaneThrough(Vector4 p, Vector4 q, Vector4 r)
    {
        Vector3 a = new(p.X, p.Y, p.W), b = new(q.X, q.Y, q.W), c = new(r.X, r.Y, r.W);
        float volume = Vector3.Dot(a, Vector3.Cross(b, c));
        // Seen from its edge it has no pixels anyway.
        if (volume == 0)
            return default;
        return (p.Z * Vector3.Cross(b, c) + q.Z * Vector3.Cross(c, a) + r.Z * Vector3.Cross(a, b)) / volume;
    }
}
