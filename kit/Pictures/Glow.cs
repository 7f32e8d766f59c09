namespace Corvane.Kit;

/// <summary>Draws pictures as light, which brightens what is behind them. For lamps, sparks and halos.</summary>
public static class Glow
{
    static readonly Shader Shader = new("Glow", """
        #pragma blend add
        #pragma cull off

        uniform sampler2D _MainTex;

        vec4 Paint(Point p)
        {
            return p.color * texture(_MainTex, p.uv0.xy);
        }
        """);

    public static Material Material { get; } = new(Shader) { Name = "Glow" };

    /// <summary>Creates a round light.</summary>
    public static Image Image(float size, Color color)
    {
        var glow = Icons.Image("fx-glow", size);
        glow.Color = color;
        glow.Material = Material;
        return glow;
    }
}
