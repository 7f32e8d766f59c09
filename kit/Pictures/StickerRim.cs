namespace Corvane.Kit;

/// <summary>Adds the white rim of a <see cref="Sticker"/>: each transparent pixel becomes as white as the most opaque pixel near it.</summary>
static class StickerRim
{
    static readonly ShaderValueName Width = "_Width";

    static readonly Material Material = new(new Shader("Sticker rim", """
        #pragma depth off
        #pragma cull off
        #define KEEPS_ALPHA             // otherwise, the engine makes all pixels opaque

        uniform sampler2D _MainTex;
        uniform float _Width;           // the width of the rim in pixels

        vec4 Paint(Point p)
        {
            vec4 here = texture(_MainTex, p.uv0.xy);
            if (here.a >= 1.0)
                return here;
            // Looks at 16 points on a circle with the width of the rim, and at 16 points half as far away.
            float rim = 0.0;
            for (int i = 0; i < 16; i++)
            {
                float angle = 6.2831853 * float(i) / 16.0;
                vec2 way = vec2(cos(angle), sin(angle)) * ViewSize.zw * _Width;
                rim = max(rim, max(texture(_MainTex, p.uv0.xy + way).a, texture(_MainTex, p.uv0.xy + way * 0.5).a));
            }
            return here + vec4(rim * (1.0 - here.a));
        }
        """)) { Name = "Sticker rim" };

    /// <summary>Draws a picture with a rim into a target of the same size.</summary>
    /// <param name="width">The width of the rim, in pixels.</param>
    public static void Draw(RenderTarget picture, RenderTarget target, float width)
    {
        Material.Values.Set(Width, width);
        App.Graphics.Copy(picture, target, Material);
    }
}
