namespace Corvane.World;

/// <summary>Lets everything below it be drawn with one material, which a map of the ground tells where it is what.</summary>
public sealed class SplatManager : Component, IEditable
{
    static readonly ShaderValueName BaseCoef = "_BaseCoef", Control = "_Control";

    /// <summary>None leaves everything as it is.</summary>
    public Material? material { get; private set; }

    /// <summary>The size of the land that the map covers.</summary>
    public Vector2Int size { get; init; } = new(256, 256);

    public TextureBuffer? texture { get; private set; }

    public Vector2Int textureSize => texture == null ? default : new(texture.bounds.width, texture.bounds.height);

    /// <summary>Pixels of the map on a unit of land.</summary>
    public Vector2 scale => textureSize.ToVector2() / size.ToVector2();

    public void UpdateTerrain()
    {
        if (material == null)
            return;
        material.Values.Set(BaseCoef, texture?.coef ?? default);
        material.Values.Set(Control, texture?.texture);
        foreach (var renderer in Object.AllBelow<MeshRenderer>())
            renderer.Material = material;
    }

    public void ChangeMaterial(Material splatMaterial, TextureBuffer splatTexture)
    {
        (material, texture) = (splatMaterial, splatTexture);
        UpdateTerrain();
    }

    protected override void OnCreate() => UpdateTerrain();
}
