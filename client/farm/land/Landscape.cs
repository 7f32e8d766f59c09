using Corvane.World;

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

    public required Waters water;

    public required Cliff[] cliffs;

    public required PaintedGrid obstacles;
    public required ObstacleTypes[] obstacleTypes;

    /// <summary>Of all plants.</summary>
    public IEnumerable<SpriteDescription> Looks =>
        new[] { grass, flowers, trees }.SelectMany(plants => plants.sprites).SelectMany(kind => kind.spritesDesc).Concat(pointTypes.Select(kind => kind.look));

    /// <summary>Rivers and lakes, each with its outline and its current. A lake has none.</summary>
    public sealed class Waters
    {
        /// <summary>What the maps cover, along x and z.</summary>
        public required RectInt area;

        /// <summary>Of the maps, in pixels.</summary>
        public required int side;

        /// <summary>How far the shores are, as <see cref="WaterShaders"/> reads it: with all the water, when it lies low, and of what is left on its bed then.</summary>
        public required byte[] full, low, puddles;

        public required Vector3[][] outlines, currents;

        /// <param name="shores">One of the maps.</param>
        /// <param name="pools">Of what is left on the bed; empty while it has all its water.</param>
        public TextureBuffer CreateMap(byte[] shores, byte[] pools)
        {
            var map = new TextureBuffer(side, side) { coef = new(area.x, area.y, area.width, area.height) };
            for (int i = 0; i < shores.Length; i++)
                (map.rawData[4 * i], map.rawData[4 * i + 1], map.rawData[4 * i + 3]) = (shores[i], pools.Length > 0 ? pools[i] : (byte)0, 255);
            return map;
        }
    }

    /// <summary>Raised ground, counter-clockwise as seen from above.</summary>
    public sealed class Cliff
    {
        public required float height;

        /// <summary>For each corner the control point before it, the corner, and the one after it.</summary>
        public required Vector3[] outline;
    }

    public sealed class Vegetation
    {
        public required PaintedGrid grid;
        public required TerrainVegetation.SpritesTypes[] sprites;

        /// <param name="name">Of its object.</param>
        /// <param name="shadow">None for what is too small to have one.</param>
        /// <param name="isInTown">Some of it stands in districts that aren't open yet.</param>
        /// <param name="block">Side of the pieces that are drawn at once, in cells.</param>
        public TerrainVegetation Grow(string name, Material? shadow = null, bool isInTown = false, int block = 16) => new()
        {
            sprites = sprites,
            worldRect = grid.worldRect,
            data = grid.data,
            shadowMaterial = shadow,
            meshBlockSize = block,
            lockedCityEnabled = isInTown,
            Object = { Name = name },
        };
    }
}
