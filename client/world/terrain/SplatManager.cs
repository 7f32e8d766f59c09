namespace Corvane.World;

/// <summary>Gives one material to all meshes of its object and its descendants, and a map of the ground to the material.</summary>
/// <remarks>Rivers and puddles are drawn in this way: the map contains the distance to the shore.</remarks>
public sealed class SplatManager : Component, IEditable
{
    /// <summary>The area of the world that the map covers: x, z, width and depth.</summary>
    static readonly ShaderValueName BaseCoef = "_BaseCoef";

    /// <summary>The map itself.</summary>
    static readonly ShaderValueName Control = "_Control";

    /// <summary>The material for all meshes of this object and its descendants. Null leaves their own materials unchanged.</summary>
    public Material? material { get; private set; }

    /// <summary>The width and depth in <see cref="TextureBuffer.coef"/>, in world units. Meshes that are stretched over the whole map read them.</summary>
    public Vector2Int size { get; init; } = new(256, 256);

    /// <summary>The map with the distance of each point from the shore. Null before <see cref="ChangeMaterial"/> was called.</summary>
    public TextureBuffer? texture { get; private set; }

    public Vector2Int textureSize => texture == null ? default : new(texture.bounds.width, texture.bounds.height);

    /// <summary>The number of pixels of the map for each world unit.</summary>
    public Vector2 scale => textureSize.ToVector2() / size.ToVector2();

    /// <summary>Passes the map to the material, and the material to all meshes. Must be called after meshes were added or the map has changed.</summary>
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
        material = splatMaterial;
        texture = splatTexture;
        UpdateTerrain();
    }

    protected override void OnCreate() => UpdateTerrain();
}
