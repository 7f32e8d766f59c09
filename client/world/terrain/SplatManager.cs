namespace Corvane.World;

/// <summary>Draws water: gives one material to all meshes of its object and its descendants, and a map of the shores to this material.</summary>
/// <remarks>A splat map is a texture whose pixels describe the ground at each point. Here, they contain the distance from the shore.</remarks>
public sealed class SplatManager : Component, IEditable
{
    /// <summary>The shader's names for the map, and for the area of the world that it covers: x, z, width and depth.</summary>
    static readonly ShaderValueName Control = "_Control", BaseCoef = "_BaseCoef";

    /// <summary>The material for all meshes. Null before <see cref="ChangeMaterial"/> was called. Until then, they keep their own materials.</summary>
    public Material? material { get; private set; }

    /// <summary>The map of the shores. Null before <see cref="ChangeMaterial"/> was called.</summary>
    public TextureBuffer? texture { get; private set; }

    /// <summary>The width and depth of the map in world units. Meshes that are stretched over the whole map read them.</summary>
    public Vector2Int size { get; init; } = new(256, 256);

    /// <summary>The width and height of the map in pixels.</summary>
    public Vector2Int textureSize => texture == null ? default : new(texture.bounds.width, texture.bounds.height);

    /// <summary>The number of pixels for each world unit, for example 2 if 512 pixels cover 256 units.</summary>
    public Vector2 scale => textureSize.ToVector2() / size.ToVector2();

    /// <summary>Shows the water with another material and another map, for example when the river has less water.</summary>
    public void ChangeMaterial(Material splatMaterial, TextureBuffer splatTexture)
    {
        material = splatMaterial;
        texture = splatTexture;
        UpdateTerrain();
    }

    /// <summary>Passes the map to the material, and the material to all meshes. Must be called after meshes were added or the map has changed.</summary>
    public void UpdateTerrain()
    {
        if (material == null || texture == null)
            return;
        material.Values.Set(BaseCoef, texture.coef);
        material.Values.Set(Control, texture.texture);
        foreach (var renderer in Object.AllBelow<MeshRenderer>())
            renderer.Material = material;
    }

    /// <summary>Reaches the meshes that were added between <see cref="ChangeMaterial"/> and the beginning of the scene.</summary>
    protected override void OnCreate() => UpdateTerrain();
}
