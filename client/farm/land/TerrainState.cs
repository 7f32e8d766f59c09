using Corvane.World;

namespace Corvane.Farm;

public enum TerrainType
{
    Default = 0,

    /// <summary>The river lies low.</summary>
    ShallowWater = 1,
}

/// <summary>One look of the land.</summary>
/// <param name="type">None other should have it.</param>
/// <param name="container">What stands there only now. Without it the state is left out.</param>
/// <param name="grassColorMask">Tints the grass.</param>
/// <param name="splatMaterial">Draws the water.</param>
/// <param name="splatTexture">Tells where it is.</param>
public sealed record TerrainState(TerrainType type, SceneObject? container, Texture? grassColorMask, Material splatMaterial, TextureBuffer splatTexture);
