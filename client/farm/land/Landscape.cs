namespace Corvane.Farm;

/// <summary>What the content build has painted of the land: how thick everything grows, and where.</summary>
/// <remarks>Its grids lie in the world as seen from above: their rows run along z.</remarks>
public sealed class Landscape : DataAsset
{
    public const string AssetName = "landscape";

    public required Vegetation grass, flowers, trees;

    /// <summary>Small things at places of their own: x, z and the kind of each.</summary>
    public required byte[] points;
    public required TerrainPointVegetation.SpritesTypes[] pointTypes;

    public required PaintedGrid obstacles;
    public required ObstacleTypes[] obstacleTypes;

    public sealed class Vegetation
    {
        public required PaintedGrid grid;
        public required TerrainVegetation.SpritesTypes[] sprites;
    }
}
