namespace Engine;

/// <summary>Describes how something is drawn: as a camera sees the world, as the sun sees it for shadows, or flat for the canvases on the screen.</summary>
readonly struct View
{
    /// <summary>Converts depths from the range of System.Numerics (0 to 1) to that of OpenGL (-1 to 1).</summary>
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

    /// <summary>The transformation from the world to OpenGL's clip space, in which x, y and the depth run from -1 to 1.</summary>
    public Matrix4x4 ViewProjection { get; }

    public Frustum Frustum { get; }

    /// <summary>The size in pixels of the picture that is drawn with this view.</summary>
    public (int Width, int Height) Size { get; }

    public Vector3 Position { get; }
    public Vector3 Right { get; }
    public Vector3 Up { get; }
    public Vector3 Forward { get; }
    public bool IsOrthographic { get; }

    /// <summary>The vertical scale of the projection. The larger it is, the larger objects appear.</summary>
    float Zoom { get; }

    public LayerMask Layers { get; init; } = LayerMask.All;
    public Scene? OnlyScene { get; init; }

    public float DistanceOf(Vector3 point) => Vector3.Dot(point - Position, Forward);

    /// <summary>Returns roughly what share of the view's height a box takes.</summary>
    public float SizeOf(in Bounds box)
    {
        float size = Zoom * (box.Max - box.Min).Length() / 2;
        return IsOrthographic ? size : size / MathF.Max(DistanceOf(box.Center), .01f);
    }

    public bool Sees(Renderer renderer) =>
        Layers.Contains(renderer.DrawnLayer) && (OnlyScene == null || renderer.Object.Scene == OnlyScene) && Frustum.Touches(renderer.WorldBounds);
}
