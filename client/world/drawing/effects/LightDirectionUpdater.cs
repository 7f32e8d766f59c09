namespace Corvane.World;

/// <summary>Tells materials once where a light comes from, and how dark it leaves things.</summary>
public sealed class LightDirectionUpdater : Component, IUpdate
{
    static readonly ShaderValueName LightDirection = "_LightDirection", ShadowColor = "_ShadowColor";

    /// <summary>The light shines along its z.</summary>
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
