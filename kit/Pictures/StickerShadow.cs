namespace Corvane.Kit;

/// <summary>Adds the soft shadow of a <see cref="Sticker"/>, by averaging the opacity of the pixels around the point from which the shadow falls.</summary>
static class StickerShadow
{
    static readonly ShaderValueName Drop = "_Drop", Softness = "_Softness";

    static readonly Material Material = new(new Shader("Sticker shadow", """
        #pragma depth off
        #pragma cull off
        #define KEEPS_ALPHA             // otherwise, the engine makes all pixels opaque

        uniform sampler2D _MainTex;
        uniform float _Drop;            // how far below the picture the shadow lies, in pixels
        uniform float _Softness;        // the width of the soft edge in pixels

        vec4 Paint(Point p)
        {
            vec4 here = texture(_MainTex, p.uv0.xy);
            if (here.a >= 1.0)
                return here;
            vec2 above = p.uv0.xy + vec2(0.0, _Drop) * ViewSize.zw;
            // The centre counts twice, and each of the two circles around it has eight points. The inner circle is half as wide.
            float shade = texture(_MainTex, above).a * 2.0;
            for (int i = 0; i < 8; i++)
            {
                float angle = 6.2831853 * float(i) / 8.0;
                vec2 outer = vec2(cos(angle), sin(angle)) * ViewSize.zw * _Softness;
                vec2 inner = vec2(outer.y, -outer.x) * 0.5;
                shade += texture(_MainTex, above + outer).a + texture(_MainTex, above + inner).a;
            }
            const float weights = 2.0 + 2.0 * 8.0;
            const float strength = 0.345;
            const vec3 brown = vec3(0.31, 0.16, 0.03);
            float cover = shade / weights * strength * (1.0 - here.a);
            return here + vec4(brown * cover, cover);
        }
        """)) { Name = "Sticker shadow" };

    /// <summary>Draws a picture with a shadow into a target of the same size.</summary>
    /// <param name="drop">How far below the picture the shadow lies, in pixels.</param>
    /// <param name="softness">The width of the shadow's soft edge, in pixels.</param>
    public static void Draw(RenderTarget picture, RenderTarget target, float drop, float softness)
    {
        Material.Values.Set(Drop, drop);
        Material.Values.Set(Softness, softness);
        App.Graphics.Copy(picture, target, Material);
    }
}
