namespace Engine;

/// <summary>The shadow of all models below the parent, for canvases, where the sun throws none. It falls as in the world, and lies behind whatever comes after it in the tree.</summary>
public sealed class ThrownShadow : Renderer
{
    /// <summary>The share of their height that things keep in it. So their parts still hide each other, and nothing is dark twice.</summary>
    const float Thickness = .01f;

    static readonly Material Plain = new(Shader.Model) { Name = "Thrown shadow" };

    readonly float _ground;

    /// <param name="color">Its opacity says how dark the shadow is.</param>
    /// <param name="ground">How high the ground lies on which it falls, in the space of the parent.</param>
    public ThrownShadow(Color color, float ground)
    {
        _ground = ground;
        Opacity = color.A;
        IgnoresGroup = true;
        Values.Set(ShaderValues.Blink, color with { A = 1 });
    }

    internal override float Opacity { get; }

    private protected override Bounds OwnBounds
    {
        get
        {
            var bounds = Bounds.Empty;
            if (FindWay(out var toGround))
                foreach (var part in Object.Parent!.AllBelow<MeshRenderer>())
                    bounds = bounds.Join(part.Bounds.Transform(part.Object.LocalToWorld * toGround));
            return bounds;
        }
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
        var flat = Matrix4x4.CreateShadow(-App.Graphics.Sun.Direction, new(Vector3.UnitY, -_ground));
        toGround *= Matrix4x4.Lerp(flat * (1 / flat.M44), Matrix4x4.Identity, Thickness);
        return true;
    }
}
