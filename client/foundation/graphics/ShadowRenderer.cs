namespace Corvane;

/// <summary>Paints a shadow on the ground for objects that can't cast one, such as sprites and thin walls. Models cast real shadows.</summary>
public sealed class ShadowRenderer : Component, IEditable
{
    /// <summary>The angle between the x axis and the shadow of an upright object, in radians.</summary>
    const float SHADOW_ANGLE = .9f;

    static readonly Material ShadowmapMaterial = new(new Shader("Painted shadow", """
        #pragma blend multiply
        #pragma cull off
        vec4 Paint(Point p) { return vec4(0.66, 0.69, 0.78, 1.0) * p.color.a; }
        """));

    SceneObject? _shadow;
    MeshRenderer? _renderer;
    Mesh? _mesh, _generated;

    /// <summary>How the points describe the shadow. The content distinguishes several types, but only <see cref="Custom"/> differs from the others.</summary>
    public enum ShadowType
    {
        Collider2D = 0,
        Sprite = 1,

        /// <summary>The points describe the shadow on the ground. In all other types, they describe an upright object, whose shadow falls sideways.</summary>
        Custom = 2,

        Mesh = 3,
        Off = 4,
    }

    public ShadowType shadowType { get; init; }

    /// <summary>The outline of the object or of the shadow, see <see cref="ShadowType"/>.</summary>
    public Vector2[] points { get; init; } = [];

    /// <summary>The triangles: three indices into <see cref="points"/> for each.</summary>
    public ushort[] triangles { get; init; } = [];

    public Vector3 offset { get; init; }

    public Vector3 scale { get; init; } = Vector3.One;

    /// <summary>The shape of the shadow, created when it is first needed. Null if there are no <see cref="points"/> and no mesh was set.</summary>
    public Mesh? Mesh => _mesh ?? GenerateMesh();

    /// <summary>Converts from the space of the shadow to the world, like the transform of the object that shows it.</summary>
    public Matrix4x4 TransformMatrix => Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(offset) * Object.LocalToWorld;

    public void SetShadowVisible(bool visible) => _shadow.Alive()?.Active = visible;

    /// <summary>Uses a mesh as the shape of the shadow. The caller remains responsible for disposing it.</summary>
    public void SetInternalMesh(Mesh mesh) => Show(mesh);

    /// <summary>Creates the shape again from <see cref="points"/>. Returns null if there are none.</summary>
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
