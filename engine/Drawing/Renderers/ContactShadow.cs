namespace Engine;

/// <summary>A soft shadow on the ground directly below an object. Without it, the object seems to float.</summary>
/// <remarks>Use it for objects that move. Scenery doesn't need it, because soft shadows are already part of its colours.</remarks>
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

    /// <summary>How dark the shadow is, from 0 to 1. Change it together with the opacity of an object that fades.</summary>
    public float Strength { set => Values.Set(ShaderValues.Tint, Color.Hex(0x7D8AA0, .8f * value)); }

    /// <summary>The size of the object on the ground, along x and z.</summary>
    public Vector2 Size
    {
        get => _size;
        set
        {
            _size = value;
            ForgetBounds();
        }
    }

    public override Bounds Bounds => new(new(-_size.X, 0, -_size.Y), new(_size.X, 0, _size.Y));

    internal override void Collect(DrawQueue queue)
    {
        // The shadow fades towards its edge, so it must be larger than the object.
        var toWorld = Matrix4x4.CreateScale(1.3f * _size.X, 1, 1.3f * _size.Y) * Matrix4x4.CreateTranslation(0, .01f, 0) * Object.LocalToWorld;
        queue.AddMeshAt(this, Ground, toWorld, Shade);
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
