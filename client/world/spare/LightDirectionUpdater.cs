namespace Corvane.World;

/// <summary>Sets the light direction and the shadow colour of materials once, then disables itself.</summary>
public sealed class LightDirectionUpdater : Component, IUpdate
{
    static readonly ShaderValueName LightDirection = "_LightDirection", ShadowColor = "_ShadowColor";

    static readonly Shader LitAside = new("Lit aside", """
        uniform vec3 _LightDirection;
        uniform vec4 _ShadowColor;

        vec4 Paint(Point p)
        {
            float light = smoothstep(-0.3, 0.7, dot(p.normal, _LightDirection));
            return vec4(p.color.rgb * mix(_ShadowColor.rgb, vec3(1.4), light), 1.0);
        }
        """);

    /// <summary>Creates a material that this component can light from another direction than the sun's. The caller must dispose it.</summary>
    public static Material CreateMaterial() => new(LitAside) { Name = "Lit aside" };

    /// <summary>The light source. It shines in its z direction.</summary>
    public SceneObject? transform { get; set; }

    public Color color { get; init; } = Color.Black;

    public Material?[]? material { get; set; }

    void IUpdate.Update()
    {
        if (material == null || transform == null)
            return;
        Enabled = false;
        foreach (var target in material.OfType<Material>())
        {
            target.Values.Set(LightDirection, new Vector4(-transform.Forward, 0));
            target.Values.Set(ShadowColor, color);
        }
    }
}
