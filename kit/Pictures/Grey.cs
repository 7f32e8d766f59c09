namespace Corvane.Kit;

/// <summary>Draws pictures in a warm grey instead of their own colours, for example the pictures of locked items.</summary>
public static class Grey
{
    static readonly Shader Shader = new("Grey", """
        #pragma blend alpha
        #pragma cull off

        uniform sampler2D _MainTex;

        vec4 Paint(Point p)
        {
            vec4 c = p.color * texture(_MainTex, p.uv0.xy);
            float light = dot(c.rgb, vec3(0.36, 0.5, 0.1));
            return vec4(light * vec3(1.0, 0.96, 0.87) + vec3(0.10, 0.07, 0.02) * c.a, c.a);
        }
        """);

    public static Material Material { get; } = new(Shader) { Name = "Grey" };

    /// <summary>Makes an image grey and translucent, or gives it its own colours again.</summary>
    /// <param name="opacity">The opacity of a grey image, from 0 to 1.</param>
    public static Image InGrey(this Image image, bool isGrey = true, float opacity = .5f)
    {
        image.Material = isGrey ? Material : null;
        image.Color = Color.White.Fade(isGrey ? opacity : 1);
        return image;
    }
}
