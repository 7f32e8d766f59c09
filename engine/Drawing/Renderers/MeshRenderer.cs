namespace Engine;

/// <summary>Draws a mesh at the position of its object.</summary>
public sealed class MeshRenderer : Renderer
{
    /// <summary>The share of the view's height below which objects show their <see cref="FarMesh"/> instead of <see cref="Mesh"/>, if they have one.</summary>
    const float FarSize = .35f;

    /// <summary>The share of the view's height below which objects aren't drawn: less than a pixel. Animations can shrink a part to hide it.</summary>
    const float UnseenSize = .0004f;

    Mesh? _mesh;

    public MeshRenderer() => CastsShadow = true;

    public Mesh? Mesh
    {
        get => _mesh;
        set
        {
            _mesh = value;
            ForgetBounds();
        }
    }

    /// <summary>A simpler mesh that replaces <see cref="Mesh"/> while the object is small on the screen. Null if there is none.</summary>
    public Mesh? FarMesh { get; set; }

    /// <summary>Whether a ray in the world hits the mesh itself, not only the box around it.</summary>
    public bool IsHit(Ray ray) => _mesh != null && Matrix4x4.Invert(Object.LocalToWorld, out var toLocal) && _mesh.Hit(ray.Transform(toLocal), out _);

    public override Bounds Bounds => _mesh?.Bounds ?? Bounds.Empty;

    internal override void Collect(DrawQueue queue)
    {
        if (_mesh == null)
            return;
        float size = queue.View.SizeOf(WorldBounds);
        if (size > UnseenSize)
            queue.AddMesh(this, FarMesh != null && size < FarSize ? FarMesh : _mesh);
    }
}
