namespace Corvane.Kit;

/// <summary>Adds a white rim and a soft shadow to pictures that are created while the game runs, so that they look like all other icons.</summary>
public static class Sticker
{
    /// <summary>The width of the rim, how far below the picture the shadow lies, and how soft the shadow is, in 128ths of the picture's longer side.</summary>
    const float RimWidth = 2.8f, Drop = 2.75f, Softness = 3.4f;

    static readonly ShaderValueName Width = "_Width", Fall = "_Fall";

    /// <summary>Adds the rim: each transparent pixel becomes as white as the most opaque pixel near it.</summary>
    static readonly Material Rim = new(new Shader("Sticker rim", """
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

    /// <summary>Adds the soft shadow below the rim, by averaging the opacity of the pixels around the point from which the shadow falls.</summary>
    static readonly Material Shadow = new(new Shader("Sticker shadow", """
        #pragma depth off
        #pragma cull off
        #define KEEPS_ALPHA             // otherwise, the engine makes all pixels opaque

        uniform sampler2D _MainTex;
        uniform float _Width;           // the width of the soft edge in pixels
        uniform float _Fall;            // how far below the picture the shadow lies, in pixels

        vec4 Paint(Point p)
        {
            vec4 here = texture(_MainTex, p.uv0.xy);
            if (here.a >= 1.0)
                return here;
            vec2 above = p.uv0.xy + vec2(0.0, _Fall) * ViewSize.zw;
            // The centre counts twice, and each of the two circles around it has eight points. The inner circle is half as wide.
            float shade = texture(_MainTex, above).a * 2.0;
            for (int i = 0; i < 8; i++)
            {
                float angle = 6.2831853 * float(i) / 8.0;
                vec2 way = vec2(cos(angle), sin(angle)) * ViewSize.zw * _Width;
                shade += texture(_MainTex, above + way).a + texture(_MainTex, above + way.yx * vec2(0.5, -0.5)).a;
            }
            const float weights = 2.0 + 2.0 * 8.0;
            const float strength = 0.345;
            const vec3 brown = vec3(0.31, 0.16, 0.03);
            float cover = shade / weights * strength * (1.0 - here.a);
            return here + vec4(brown * cover, cover);
        }
        """)) { Name = "Sticker shadow" };

    /// <summary>Returns the empty margins that a picture needs for its rim and shadow, in pixels. They must grow with the constants above.</summary>
    /// <param name="side">The longer side of the picture, in pixels.</param>
    public static Edges Margins(float side) => new(5 * side / 128, 4 * side / 128, 5 * side / 128, 6 * side / 128);

    /// <summary>Returns a copy of a picture with a rim and a shadow. The caller must dispose it.</summary>
    /// <param name="picture">The picture. It needs a transparent background and the <see cref="Margins"/>.</param>
    public static RenderTarget Make(RenderTarget picture)
    {
        float unit = Math.Max(picture.Width, picture.Height) / 128f;
        using var rimmed = App.Graphics.Borrow(picture.Width, picture.Height, TargetFormat.Color);
        Rim.Values.Set(Width, RimWidth * unit);
        App.Graphics.Copy(picture, rimmed, Rim);

        var sticker = new RenderTarget(picture.Width, picture.Height, TargetFormat.Color);
        Shadow.Values.Set(Width, Softness * unit);
        Shadow.Values.Set(Fall, Drop * unit);
        App.Graphics.Copy(rimmed, sticker, Shadow);
        sticker.CreateMipmaps();
        return sticker;
    }
}
