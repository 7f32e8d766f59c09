namespace Engine;

/// <summary>Draws a mesh where its object is.</summary>
public sealed class MeshRenderer : Renderer
{
    /// <summary>Below this share of the view's height the far mesh takes over.</summary>
    const float FarSize = .35f;

    /// <summary>Below this share, which is less than a pixel, nothing is drawn. So movements hide a part by shrinking it.</summary>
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

    /// <summary>Drawn instead of <see cref="Mesh"/> when the object is small on the screen.</summary>
    public Mesh? FarMesh { get; set; }

    /// <summary>The ray meets what is seen, not only the box around it.</summary>
    public bool IsHit(Ray ray) => _mesh != null && Matrix4x4.Invert(Object.LocalToWorld, out var toLocal) && _mesh.Hit(ray.Transform(toLocal), out _);

    private protected override Bounds OwnBounds => _mesh?.Bounds ?? Bounds.Empty;

    internal override void Collect(DrawQueue queue)
    {
        if (_mesh == null)
            return;
        float size = queue.View.SizeOf(WorldBounds);
        if (size > UnseenSize)
            queue.Add(this, FarMesh != null && size < FarSize ? FarMesh : _mesh);
    }
}
