namespace Engine;

/// <summary>One look at the world: from a camera, from the sun, or straight at the window for screen canvases.</summary>
readonly struct View
{
    /// <summary>Numerics gives depths from 0 to 1, OpenGL clips at -1 and 1.</summary>
    static readonly Matrix4x4 DepthForGL = new(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 0, 0, -1, 1);

    public View(in Matrix4x4 fromWorld, in Matrix4x4 projection, (int Width, int Height) size)
    {
        Size = size;
        ViewProjection = fromWorld * projection * DepthForGL;
        Frustum = new(ViewProjection);
        IsOrthographic = projection.M44 == 1;
        Matrix4x4.Invert(fromWorld, out var toWorld);
        Position = toWorld.Translation;
        Right = new(toWorld.M11, toWorld.M12, toWorld.M13);
        Up = new(toWorld.M21, toWorld.M22, toWorld.M23);
        Forward = new(toWorld.M31, toWorld.M32, toWorld.M33);
        Zoom = projection.M22;
    }

    /// <summary>From the world to OpenGL's cube. Left-handed like the world: this is the only place that knows it.</summary>
    public Matrix4x4 ViewProjection { get; }

    public Frustum Frustum { get; }

    /// <summary>In pixels.</summary>
    public (int Width, int Height) Size { get; }

    public Vector3 Position { get; }
    public Vector3 Right { get; }
    public Vector3 Up { get; }
    public Vector3 Forward { get; }
    public bool IsOrthographic { get; }

    /// <summary>Half the view's heights that one unit takes, at a distance of one.</summary>
    float Zoom { get; }

    public LayerMask Layers { get; init; } = LayerMask.All;
    public Scene? OnlyScene { get; init; }

    public float DistanceOf(Vector3 point) => Vector3.Dot(point - Position, Forward);

    /// <summary>Share of the view's height that a box takes, roughly.</summary>
    public float SizeOf(in Bounds box)
    {
        float size = Zoom * (box.Max - box.Min).Length() / 2;
        return IsOrthographic ? size : size / MathF.Max(DistanceOf(box.Center), .01f);
    }

    public bool Sees(Renderer renderer) =>
        Layers.Contains(renderer.DrawnLayer) && (OnlyScene == null || renderer.Object.Scene == OnlyScene) && Frustum.Touches(renderer.WorldBounds);
}
