using Corvane.World;

namespace Corvane.Farm;

/// <summary>The plants, water, cliffs and small objects of a scene, as created by the content build.</summary>
/// <remarks>The rows of all grids and maps follow the world's z axis, which has the opposite direction of the farm's y axis.</remarks>
public sealed class Landscape : DataAsset
{
    public const string AssetName = "landscape";

    public required Vegetation grass, flowers, trees;

    /// <summary>Small objects at individual positions, in the format of <see cref="TexturePointData"/>.</summary>
    public required byte[] points;
    public required TerrainPointVegetation.SpritesTypes[] pointTypes;

    public required Waters water;

    public required Cliff[] cliffs;

    public required PaintedGrid obstacles;
    public required ObstacleTypes[] obstacleTypes;

    public IEnumerable<SpriteDescription> Looks =>
        new[] { grass, flowers, trees }.SelectMany(plants => plants.sprites).SelectMany(kind => kind.spritesDesc).Concat(pointTypes.Select(kind => kind.look));

    /// <summary>Rivers and lakes: their outlines, their currents, and maps of their shores. A lake has an empty current.</summary>
    public sealed class Waters
    {
        /// <summary>The area that the shore maps cover, in world units along x and z.</summary>
        public required RectInt area;

        /// <summary>The width and the height of the shore maps, in pixels.</summary>
        public required int side;

        /// <summary>Distances to the shore for <see cref="WaterShaders"/>: at the usual level, at low water, and for the puddles that remain then.</summary>
        public required byte[] full, low, puddles;

        public required Vector3[][] outlines, currents;

        /// <summary>Creates the map that the shader of the water reads.</summary>
        /// <param name="shores">The distances to the shore: <see cref="full"/> or <see cref="low"/>.</param>
        /// <param name="pools">The distances to the edge of the nearest puddle, or an empty array if there are no puddles.</param>
        public TextureBuffer CreateMap(byte[] shores, byte[] pools)
        {
            var map = new TextureBuffer(side, side) { coef = new(area.x, area.y, area.width, area.height) };
            for (int i = 0; i < shores.Length; i++)
            {
                ReadOnlySpan<byte> redGreenBlueAlpha = [shores[i], pools.Length > 0 ? pools[i] : (byte)0, 0, 255];
                redGreenBlueAlpha.CopyTo(map.rawData.AsSpan(4 * i));
            }
            return map;
        }
    }

    /// <summary>Raised ground with stones around it. Its outline is counter-clockwise when seen from above.</summary>
    public sealed class Cliff
    {
        public required float height;

        /// <summary>Three entries for each corner: the control point before it, the corner, and the control point after it.</summary>
        public required Vector3[] outline;
    }

    public sealed class Vegetation
    {
        public required PaintedGrid grid;
        public required TerrainVegetation.SpritesTypes[] sprites;

        /// <summary>Creates the component that draws these plants.</summary>
        /// <param name="block">The side length of the blocks in which the plants are drawn, in cells.</param>
        public TerrainVegetation CreateComponent(string name, Material? shadow = null, bool isInTown = false, int block = 16) => new()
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
