/*
 * Hides the object's sprite at the start and draws the same piece of its texture on a child
 * square, whose shader varies the brightness. Beds share the square and the material, so whatever
 * differs between them goes into the values of each bed's own renderer.
 */
namespace Corvane.World;

/// <summary>Draws the picture of a garden bed a little differently each time.</summary>
public sealed class BedView : Component
{
    static readonly ShaderValueName FlipProperty = "_SpriteFlipArray", RandomProperty = "_Random", UVProperty = "_UV", MainTex = "_BedsAtlas";

    /// <summary>
    /// Flipping mirrors around the centre: with -1, an x of 0.2 becomes -0.3 * -1 + 0.5 = 0.8.
    /// Random values from 0 to 1 give a brightness from 0.94 to 1.06.
    /// </summary>
    static readonly Shader Bed = new("Bed", """
        #pragma blend alpha
        #pragma cull off
        uniform sampler2D _BedsAtlas;
        uniform vec2 _SpriteFlipArray;
        uniform float _Random;
        uniform vec4 _UV;       // left, right, bottom, top

        vec4 Paint(Point p)
        {
            vec2 place = (p.uv0.xy - 0.5) * _SpriteFlipArray + 0.5;
            return texture(_BedsAtlas, mix(_UV.xz, _UV.yw, place)) * vec4(vec3(0.94 + 0.12 * _Random), 1.0);
        }
        """);

    static readonly Material Mat = new(Bed) { Name = "Bed" };

    static Mesh? s_bedViewMesh;

    protected override void OnStart()
    {
        if (Object.Get<SpriteRenderer>() is not { Sprite: { } sprite } renderer)
            return;
        var (pixels, texture) = (sprite.Pixels, sprite.Texture);
        var view = new MeshRenderer { Mesh = GenerateMesh(), Material = Mat, CastsShadow = false, SortingLayer = renderer.SortingLayer, SortingOrder = renderer.SortingOrder };
        view.Values.Set(MainTex, texture);
        view.Values.Set(RandomProperty, MathUtils.Random(1));
        view.Values.Set(FlipProperty, new Vector4(renderer.FlipX ? -1 : 1, 1, 0, 0));
        // Edges as fractions of the texture, in the order that the shader's mix needs: x to y
        // across, z to w upwards.
        view.Values.Set(UVProperty, new Vector4(pixels.X / texture.Width, pixels.Right / texture.Width, pixels.Y / texture.Height, pixels.Top / texture.Height));
        renderer.Enabled = false;
        (view.Object.Name, view.Object.Tag, view.Object.Layer) = ("BedView", "SpecialEffect", Object.Layer);
        // The mesh is one unit wide, so 128 pixels at 100 per unit give a width of 1.28.
        view.Object.Scale = new(pixels.Width / sprite.PixelsPerUnit, pixels.Height / sprite.PixelsPerUnit, 1);
        Object.AddChild(view);
    }

    /// <summary>One square for all beds.</summary>
    static Mesh GenerateMesh()
    {
        if (s_bedViewMesh.Alive() is { } known)
            return known;
        var mesh = s_bedViewMesh = new("Bed");
        mesh.SetPositions([new(-.5f, -.5f, 0), new(.5f, -.5f, 0), new(-.5f, .5f, 0), new(.5f, .5f, 0)]);
        // Must follow the order of the positions, or the picture is distorted.
        mesh.SetUV(0, [Vector2.Zero, Vector2.UnitX, Vector2.UnitY, Vector2.One]);
        mesh.SetTriangles([0, 2, 1, 2, 3, 1]);
        return mesh;
    }
}
