using System.Numerics;

namespace Corvane;

/// <summary>
/// The land around farm and town as it is drawn: roads, water, woods, and how far the camera may go. All positions count
/// in cells of the farm. No rule depends on it.
/// </summary>
public class LandData : GameItemSingleton<LandData>
{
    /// <summary>The camera looks at no point outside.</summary>
    public RectInt viewArea;

    /// <summary>How far it is drawn: as far as the widest view reaches.</summary>
    public RectInt Reach => new(viewArea.x - 26, viewArea.y - 26, viewArea.width + 52, viewArea.height + 52);

    public CameraSizes camera = new();
    public RoadBlock[] roadBlocks = [];

    /// <summary>What covers the ground of the farm.</summary>
    public TilePlan blockMap = new();

    public Crossroad[] crossroads = [];
    public Street[] streets = [];

    /// <summary>Of those that don't have the size of their models.</summary>
    public MovableScale[] movableScales = [];

    public DistrictOutline[] districts = [];
    public PlaceWidth[] places = [];
    public GroundPatch[] ground = [];

    /// <summary>What lies around buildings of the town. The places that share one name it.</summary>
    public LotGround[] lotGrounds = [];

    /// <summary>Slices of the town's squares that are paved in another way.</summary>
    public Paving[] squareSlices = [];

    public Cliff[] cliffs = [];
    public PlantGroup[] plants = [];

    /// <summary>On farm areas until they are bought.</summary>
    public Obstacles[] obstacles = [];

    /// <summary>What others have left on farm areas. It stands there until they are bought.</summary>
    public PlantGroup[] landmarks = [];

    /// <summary>What is seen on the bed of the river when it lies low.</summary>
    public PlantGroup[] riverBed = [];

    public WildlifeGroup[] wildlife = [];
    public Ambience[] sounds = [];
    public Way[] ways = [];

    /// <summary>Where the ships of the port lie.</summary>
    public Berth[] berths = [];

    /// <summary>Where the hydroplanes lie.</summary>
    public Berth[] planeBerths = [];

    public class CameraSizes
    {
        public float minSize;
        public float maxSize;
        public float startSize;

        /// <summary>From the middle of the first area to what a new player looks at.</summary>
        public Vector2 startOffset;
    }

    /// <summary>Cells on which roads may lie. Their numbers run along x, then y.</summary>
    public class RoadBlock
    {
        /// <summary>Profiles store it with the roads.</summary>
        public byte id;

        public RectInt rect;

        /// <summary>The tile that shows them.</summary>
        public string road = "farmRoad";

        /// <summary>Of those that are there from the start, while the profile knows nothing better.</summary>
        public sbyte startFarmRoadLevel;
    }

    /// <summary>Tiles drawn as letters. A dot is bare ground.</summary>
    public class TilePlan
    {
        /// <summary>The cell of the first letter.</summary>
        public Vector2Int corner;

        public TileLetter[] tiles = [];

        /// <summary>A letter for each cell along x, and a row for each y.</summary>
        public string[] rows = [];

        public RectInt Area => new(corner.x, corner.y, rows.Length > 0 ? rows[0].Length : 0, rows.Length);

        /// <summary>All cells that have a tile, with its name.</summary>
        public IEnumerable<(Vector2Int Cell, string Tile)> Cells =>
            from cell in Area.Cells
            let letter = rows[cell.y - corner.y][cell.x - corner.x]
            where letter != '.'
            select (cell, tiles.First(tile => tile.letter[0] == letter).tile);
    }

    public class TileLetter
    {
        public string letter = "";
        public string tile = "";
    }

    public class Crossroad
    {
        public string name = "";
        public Vector2 position;
    }

    /// <summary>A street between two crossroads, by their names.</summary>
    public class Street
    {
        public string from = "";
        public string to = "";
    }

    public class MovableScale
    {
        public MovableEntityData movable = null!;
        public float scale;
    }

    public class DistrictOutline
    {
        public CityDistrictData district = null!;
        public Vector2[] outline = [];

        /// <summary>Most of its ground is sand, like that of a quay.</summary>
        public bool isSandy;
    }

    /// <summary>The square that a place of the town takes up.</summary>
    public class PlaceWidth
    {
        public SceneId place;
        public float width;
    }

    public class GroundPatch
    {
        public string name = "";
        public GroundKind kind;

        /// <summary>The width of the sand around water.</summary>
        public float shore;

        /// <summary>The way of the water, downstream. Still water has none.</summary>
        public Vector2[] current = [];

        /// <summary>Its corners are rounded, but for paving.</summary>
        public Vector2[] outline = [];
    }

    /// <summary>A piece of the ground of a lot, seen while its building has that level.</summary>
    public class Paving
    {
        /// <summary>Of those from which the streets are made.</summary>
        public string surface = "";

        public bool isRound;
        public Vector2[] outline = [];
    }

    /// <summary>Its outline counts from the middle of the lot.</summary>
    public class LotGround : Paving
    {
        public string name = "";

        /// <summary>0 while nothing is built. The best buildings keep the last one that there is.</summary>
        public int level;
    }

    /// <summary>Raised ground with stone around it.</summary>
    public class Cliff
    {
        /// <summary>In cells.</summary>
        public float height;

        /// <summary>Its corners are rounded.</summary>
        public Vector2[] outline = [];
    }

    public enum GroundKind
    {
        Meadow,
        Forest,
        Water,
        Paving,
    }

    /// <summary>Plants and small things of one kind.</summary>
    public class PlantGroup
    {
        /// <summary>The model. Of those that only differ by a number at the end, any.</summary>
        public string model = "";

        public Vector2[] at = [];
    }

    public class Obstacles : PlantGroup
    {
        public ExpansionId expansion;
    }

    public enum WildlifeKind
    {
        Rabbits,
        Butterflies,
    }

    /// <summary>What one hears near some places of the land.</summary>
    public class Ambience
    {
        /// <summary>Name of the sound.</summary>
        public string sound = "";

        public Vector2[] at = [];

        /// <summary>In cells. From farther away it isn't heard.</summary>
        public float reach;

        public float volume;

        /// <summary>Seconds from one play to the next, more or less. 0 goes on and on.</summary>
        public float pause;

        /// <summary>Heard once that is built.</summary>
        public SceneId place;
    }

    /// <summary>Small animals that stay around a place.</summary>
    public class WildlifeGroup
    {
        public WildlifeKind kind;
        public Vector2 at;
        public float radius;
        public int count;

        /// <summary>The farm area on which they live until it is cleared; -1 for none.</summary>
        public int expansion = -1;
    }

    /// <summary>Birds or boats that follow a line.</summary>
    public class Way
    {
        public string[] models = [];

        /// <summary>Above the ground.</summary>
        public float height;

        /// <summary>In cells a second.</summary>
        public float speed;

        /// <summary>Seconds in which nobody is on the way, before the next one comes back on it. 0: they all go round.</summary>
        public float pause;

        public Vector2[] line = [];
    }

    /// <summary>A place on the water, and the smooth lines on which a ship or plane comes and goes.</summary>
    public class Berth
    {
        public Vector2 at;

        /// <summary>From the edge of the land to the berth.</summary>
        public Vector2[] entry = [];

        /// <summary>From the berth to the other edge.</summary>
        public Vector2[] exit = [];
    }
}
