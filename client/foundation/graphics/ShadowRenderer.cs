namespace Corvane;

/// <summary>Paints a shadow on the ground for objects that can't cast one, such as sprites and thin walls. Models cast real shadows.</summary>
public sealed class ShadowRenderer : Component, IEditable
{
    /// <summary>The angle between the x axis and the shadow of an upright object, in radians.</summary>
    const float SHADOW_ANGLE = .9f;

    /// <summary>Darkens the ground. The alpha of the mesh's colours is the strength of the shadow.</summary>
    static readonly Material ShadowmapMaterial = new(new Shader("Painted shadow", """
        #pragma blend multiply
        #pragma cull off
        vec4 Paint(Point p) { return vec4(0.66, 0.69, 0.78, 1.0) * p.color.a; }
        """));

    readonly MeshRenderer _renderer = new() { Material = ShadowmapMaterial, CastsShadow = false, IgnoresGroup = true };

    /// <summary>The child object that shows the shadow. Null until this component's own object is in a scene.</summary>
    SceneObject? _shadow;

    /// <summary>The last mesh that <see cref="GenerateMesh"/> has created. Only this one is disposed here.</summary>
    Mesh? _generated;

    /// <summary>How the points describe the shadow. Only <see cref="Custom"/> differs from the other types. Even <see cref="Off"/> shows a shadow.</summary>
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
    public Mesh? Mesh => _renderer.Mesh ?? GenerateMesh();

    /// <summary>Converts from the space of the shadow to the world, like the transform of the object that shows it.</summary>
    public Matrix4x4 TransformMatrix => Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(offset) * Object.LocalToWorld;

    public void SetShadowVisible(bool visible) => _shadow.Alive()?.Active = visible;

    /// <summary>Uses a mesh as the shape of the shadow. The caller remains responsible for disposing it.</summary>
    public void SetInternalMesh(Mesh mesh) => _renderer.Mesh = mesh;

    /// <summary>Creates the shape again from <see cref="points"/>. Returns null if there are none.</summary>
    public Mesh? GenerateMesh()
    {
        if (points.Length == 0)
            return null;
        _generated?.Dispose();
        _generated = new Mesh(Object.Name);
        _generated.SetPositions(Array.ConvertAll(points, ToGround));
        _generated.SetTriangles(Array.ConvertAll(triangles, corner => (int)corner));
        _renderer.Mesh = _generated;
        return _generated;
    }

    protected override void OnCreate()
    {
        _shadow = _renderer.Object;
        _shadow.Name = "shadow";
        _shadow.Layer = LayersUtils.LayerShadow;
        _shadow.Position = offset;
        _shadow.Scale = scale;
        Object.AddChild(_shadow);
        Own(() => _generated?.Dispose());
        if (_renderer.Mesh == null)
            GenerateMesh();
    }

    /// <summary>Returns the position on the ground that belongs to one of the <see cref="points"/>.</summary>
    Vector3 ToGround(Vector2 point)
    {
        if (shadowType == ShadowType.Custom)
            return new(point.X, 0, point.Y);
        // The point belongs to an upright object. Its shadow is as long as the point is high.
        var (sin, cos) = MathF.SinCos(SHADOW_ANGLE);
        return new(point.X + point.Y * cos, 0, point.Y * sin);
    }
}
