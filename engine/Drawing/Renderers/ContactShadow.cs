namespace Engine;

/// <summary>A soft shade on the ground right below a thing, which makes it stand there instead of float. For what moves or is placed by players; the rest has it baked in.</summary>
public sealed class ContactShadow : Renderer
{
    static readonly Material Shade = new(Shader.BuiltIn("ContactShadow")) { Name = "Contact shadow" };
    static readonly Mesh Ground = Square();

    Vector2 _size = Vector2.One;

    public ContactShadow()
    {
        IgnoresGroup = true;
        Strength = 1;
    }

    /// <summary>From 0 to 1. It comes and goes with a thing that fades.</summary>
    public float Strength { set => Values.Set(ShaderValues.Tint, Color.Hex(0x7D8AA0, .8f * value)); }

    /// <summary>How much ground the thing covers, along x and z.</summary>
    public Vector2 Size
    {
        get => _size;
        set
        {
            _size = value;
            ForgetBounds();
        }
    }

    private protected override Bounds OwnBounds => new(new(-_size.X, 0, -_size.Y), new(_size.X, 0, _size.Y));

    internal override void Collect(DrawQueue queue)
    {
        // The shade fades outwards, so it reaches farther than the thing.
        var toWorld = Matrix4x4.CreateScale(1.3f * _size.X, 1, 1.3f * _size.Y) * Matrix4x4.CreateTranslation(0, .01f, 0) * Object.LocalToWorld;
        queue.Add(this, Ground, toWorld, Shade);
    }

    static Mesh Square()
    {
        var mesh = new Mesh("Contact shadow");
        mesh.SetPositions([new(-.5f, 0, -.5f), new(-.5f, 0, .5f), new(.5f, 0, .5f), new(.5f, 0, -.5f)]);
        mesh.SetUV(0, [new Vector2(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        return mesh;
    }
}
