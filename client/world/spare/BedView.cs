namespace Corvane.World;

/// <summary>Draws the sprite of a garden bed with a random brightness, so that the beds differ.</summary>
public sealed class BedView : Component
{
    /// <summary>The values that each bed has. If another <see cref="mat"/> is used, its shader must declare them with these names.</summary>
    static readonly ShaderValueName FlipProperty = "vorn_SpriteFlipArray", RandomProperty = "corvane_Random", UVProperty = "corvane_UV", MainTex = "_BedsAtlas";

    static readonly Shader Bed = new("Bed", """
        #pragma blend alpha
        #pragma cull off
        uniform sampler2D _BedsAtlas;
        uniform vec2 vorn_SpriteFlipArray;    // -1 for each axis on which the sprite is mirrored, otherwise 1
        uniform float corvane_Random;    // from 0 to 1
        uniform vec4 corvane_UV;    // left, right, bottom, top

        vec4 Paint(Point p)
        {
            vec2 place = (p.uv0.xy - 0.5) * vorn_SpriteFlipArray + 0.5;
            float brightness = 0.86 + 0.2 * corvane_Random;    // from 0.86 to 1.06
            return texture(_BedsAtlas, mix(corvane_UV.xz, corvane_UV.yw, place)) * vec4(vec3(brightness), 1.0);
        }
        """);

    static readonly Material Usual = new(Bed) { Name = "Bed" };

    /// <summary>The square that all beds share. Each of them stretches it to the size of its sprite.</summary>
    static readonly Mesh BedViewMesh = GenerateMesh();

    public Material mat { get; init; } = Usual;

    /// <summary>Replaces the sprite with a mesh, because the shader needs texture coordinates from 0 to 1.</summary>
    protected override void OnStart()
    {
        if (Object.Get<SpriteRenderer>() is not { Sprite: { } sprite } renderer)
            return;
        renderer.Enabled = false;
        var view = Object.AddChild(new MeshRenderer
        {
            Mesh = BedViewMesh,
            Material = mat,
            CastsShadow = false,
            SortingLayer = renderer.SortingLayer,
            SortingOrder = renderer.SortingOrder,
            // Nothing reads the tag yet. With it, other code can tell effects from the objects to which they belong.
            Object = { Name = "BedView", Tag = "SpecialEffect", Layer = Object.Layer, Scale = new(sprite.Pixels.Size / sprite.PixelsPerUnit, 1) }
        });
        var uv = sprite.UV;
        view.Values.Set(MainTex, sprite.Texture);
        view.Values.Set(RandomProperty, MathUtils.Random(1));
        view.Values.Set(FlipProperty, new Vector4(renderer.FlipX ? -1 : 1, renderer.FlipY ? -1 : 1, 0, 0));
        view.Values.Set(UVProperty, new Vector4(uv.X, uv.Right, uv.Y, uv.Top));
    }

    static Mesh GenerateMesh()
    {
        var mesh = new Mesh("Bed");
        mesh.SetPositions([new(-.5f, -.5f, 0), new(.5f, -.5f, 0), new(-.5f, .5f, 0), new(.5f, .5f, 0)]);
        mesh.SetUV(0, [Vector2.Zero, Vector2.UnitX, Vector2.UnitY, Vector2.One]);
        mesh.SetTriangles([0, 2, 1, 2, 3, 1]);
        return mesh;
    }
}
