using Corvane.World;

namespace Corvane.Farm;

public enum TerrainType
{
    Default = 0,

    /// <summary>The river has so little water that its bed is visible.</summary>
    ShallowWater = 1,
}

/// <summary>A state of the terrain, such as the one with low water.</summary>
/// <param name="container">Objects that exist only in this state. States without a container are ignored.</param>
/// <param name="grassColorMask">The texture that tints the grass, or null.</param>
/// <param name="splatTexture">The map that tells the material where the water is.</param>
public sealed record TerrainState(TerrainType type, SceneObject? container, Texture? grassColorMask, Material splatMaterial, TextureBuffer splatTexture);
