namespace Engine;

/// <summary>The shadow of all models below the parent, for canvases, where the sun throws none. It falls as in the world, on the ground at the parent's feet, and lies behind whatever comes after it in the tree.</summary>
public sealed class ThrownShadow : Renderer
{
    /// <summary>The share of their height that things keep in it. So their parts still hide each other, and nothing is dark twice.</summary>
    const float Thickness = .01f;

    /// <summary>Without light: all of it has the one colour.</summary>
    static readonly Material Plain = new(new Shader("Thrown shadow", "vec4 Paint(Point p) { return vec4(0.0); }")) { Name = "Thrown shadow" };

    /// <param name="color">Its opacity says how dark the shadow is.</param>
    public ThrownShadow(Color color)
    {
        Opacity = color.A;
        IgnoresGroup = true;
        Values.Set(ShaderValues.Blink, color with { A = 1 });
    }

    internal override float Opacity { get; }

    private protected override Bounds OwnBounds => BoundsAt(Matrix4x4.Identity);

    private protected override Bounds BoundsAt(in Matrix4x4 place)
    {
        var bounds = Bounds.Empty;
        if (!FindWay(out var toGround))
            return bounds;
        toGround *= place;
        foreach (var part in Object.Parent!.AllBelow<MeshRenderer>())
            bounds = bounds.Join(part.Bounds.Transform(part.Object.LocalToWorld * toGround));
        return bounds;
    }

    internal override void Collect(DrawQueue queue)
    {
        if (!FindWay(out var toGround))
            return;
        toGround *= Object.LocalToWorld;
        foreach (var part in Object.Parent!.AllBelow<MeshRenderer>())
            if (part is { Enabled: true, IgnoresGroup: false, Mesh: { } mesh })
                queue.Add(this, mesh, part.Object.LocalToWorld * toGround, Plain);
    }

    /// <summary>From the world, which is the canvas's, to the ground in the object's own space.</summary>
    bool FindWay(out Matrix4x4 toGround)
    {
        if (!Matrix4x4.Invert(Object.LocalToWorld, out toGround))
            return false;
        var flat = Matrix4x4.CreateShadow(-App.Graphics.Sun.Direction, new(Vector3.UnitY, 0));
        toGround *= Matrix4x4.Lerp(flat * (1 / flat.M44), Matrix4x4.Identity, Thickness);
        return true;
    }
}
