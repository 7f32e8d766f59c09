namespace Corvane;

/// <summary>A shadow painted on the ground, for what has no body to throw one: pictures and thin walls. Models throw theirs by themselves.</summary>
public sealed class ShadowRenderer : Component, IEditable
{
    /// <summary>How steeply the outline lies on the ground, in radians.</summary>
    const float SHADOW_ANGLE = .9f;

    static readonly Material ShadowmapMaterial = new(new Shader("Painted shadow", """
        #pragma blend multiply
        #pragma cull off
        vec4 Paint(Point p) { return vec4(0.66, 0.69, 0.78, 1.0); }
        """));

    SceneObject? _shadow;
    MeshRenderer? _renderer;
    Mesh? _mesh, _generated;

    public enum ShadowType
    {
        Collider2D = 0,
        Sprite = 1,

        /// <summary>The points lie on the ground already. With all others the outline stands upright, and its shadow falls to the side.</summary>
        Custom = 2,

        Mesh = 3,
        Off = 4,
    }

    public ShadowType shadowType { get; init; }

    /// <summary>The outline, in the object's own x and y.</summary>
    public Vector2[] points { get; init; } = [];

    /// <summary>Three corners each, as places in <see cref="points"/>.</summary>
    public ushort[] triangles { get; init; } = [];

    public Vector3 offset { get; init; }

    public Vector3 scale { get; init; } = Vector3.One;

    /// <summary>Null without points, until <see cref="SetInternalMesh"/> gives one.</summary>
    public Mesh? Mesh => _mesh ?? GenerateMesh();

    /// <summary>Where the shadow lies in the world.</summary>
    public Matrix4x4 TransformMatrix => Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(offset) * Object.LocalToWorld;

    public void SetShadowVisible(bool visible) => _shadow.Alive()?.Active = visible;

    /// <summary>Uses a shape that the caller has made and keeps.</summary>
    public void SetInternalMesh(Mesh mesh) => Show(mesh);

    /// <summary>Makes the shape anew from the outline.</summary>
    public Mesh? GenerateMesh()
    {
        if (points.Length == 0)
            return null;
        _generated?.Dispose();
        _generated = new Mesh(Object.Name);
        _generated.SetPositions(Array.ConvertAll(points, Lay));
        _generated.SetTriangles(Array.ConvertAll(triangles, corner => (int)corner));
        Show(_generated);
        return _generated;
    }

    protected override void OnCreate()
    {
        _renderer = new() { Material = ShadowmapMaterial, CastsShadow = false, IgnoresGroup = true };
        _shadow = _renderer;
        _shadow.Name = "shadow";
        _shadow.Layer = LayersUtils.LayerShadow;
        _shadow.Position = offset;
        _shadow.Scale = scale;
        Object.AddChild(_shadow);
        Own(() => _generated?.Dispose());
        _renderer.Mesh = Mesh;
    }

    void Show(Mesh mesh)
    {
        _mesh = mesh;
        _renderer?.Mesh = mesh;
    }

    Vector3 Lay(Vector2 point)
    {
        if (shadowType == ShadowType.Custom)
            return new(point.X, 0, point.Y);
        var (sin, cos) = MathF.SinCos(SHADOW_ANGLE);
        return new(point.X + point.Y * cos, 0, point.Y * sin);
    }
}
