namespace Engine;

/// <summary>Draws the shadow of all models that the parent object contains. Meant for canvases, on which the sun casts no shadows.</summary>
/// <remarks>The shadow has the same direction as in the world. It lies on the ground at the position of this object.
/// Objects that come after this one in the tree are drawn over the shadow.</remarks>
public sealed class ThrownShadow : Renderer
{
    /// <summary>The height to which models are flattened for the shadow, relative to their own. With 0, the shadow is darker where parts overlap.</summary>
    const float Thickness = .01f;

    /// <summary>A material without texture and light, because the shadow gets its colour from <see cref="ShaderValues.Blink"/>.</summary>
    static readonly Material Plain = new(new Shader("Thrown shadow", "vec4 Paint(Point p) { return vec4(0.0); }")) { Name = "Thrown shadow" };

    /// <param name="color">The colour of the shadow. Its alpha says how dark the shadow is.</param>
    public ThrownShadow(Color color)
    {
        Opacity = color.A;
        IgnoresGroup = true;
        Values.Set(ShaderValues.Blink, color with { A = 1 });
    }

    internal override float Opacity { get; }

    public override Bounds Bounds => BoundsAt(Matrix4x4.Identity);

    private protected override Bounds BoundsAt(in Matrix4x4 transform)
    {
        var bounds = Bounds.Empty;
        if (!TryGetShadowMatrix(out var toGround))
            return bounds;
        toGround *= transform;
        foreach (var part in Object.Parent!.AllBelow<MeshRenderer>())
            bounds = bounds.Join(part.Bounds.Transform(part.Object.LocalToWorld * toGround));
        return bounds;
    }

    internal override void Collect(DrawQueue queue)
    {
        if (!TryGetShadowMatrix(out var toGround))
            return;
        toGround *= Object.LocalToWorld;
        foreach (var part in Object.Parent!.AllBelow<MeshRenderer>())
            if (part is { Enabled: true, IgnoresGroup: false, Mesh: { } mesh })
                queue.AddMeshAt(this, mesh, part.Object.LocalToWorld * toGround, Plain);
    }

    /// <summary>Computes the matrix that moves points from the world into this object's own space and flattens them onto the ground there.</summary>
    /// <returns>False if this object is scaled to nothing, so that there is no shadow.</returns>
    bool TryGetShadowMatrix(out Matrix4x4 toGround)
    {
        if (!Matrix4x4.Invert(Object.LocalToWorld, out toGround))
            return false;
        var flat = Matrix4x4.CreateShadow(-App.Graphics.Sun.Direction, new(Vector3.UnitY, 0));
        toGround *= Matrix4x4.Lerp(flat * (1 / flat.M44), Matrix4x4.Identity, Thickness);
        return true;
    }
}
