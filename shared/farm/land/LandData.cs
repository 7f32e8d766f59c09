using System.Numerics;

namespace Corvane;

/// <summary>The appearance of the land around the farm and the town, and the limits of the camera. The game's rules don't depend on it.</summary>
/// <remarks>All positions and sizes are in cells of the farm.</remarks>
public class LandData : GameItemSingleton<LandData>
{
    /// <summary>The area to which the centre of the camera's view is limited.</summary>
    public RectInt viewArea;

    /// <summary>The area in which land is drawn. The camera's view stays inside this area, unless the window is too wide for that.</summary>
    public RectInt VisibleArea => new(viewArea.x - 26, viewArea.y - 26, viewArea.width + 52, viewArea.height + 52);

    public CameraSizes camera = new();
    public RoadBlock[] roadBlocks = [];

    /// <summary>The tiles on the ground: paths, clover and the roads with which a new farm starts.</summary>
    public TilePlan blockMap = new();

    public Crossroad[] crossroads = [];
    public Street[] streets = [];

    /// <summary>The scale of vehicles that differ in size from their models.</summary>
    public MovableScale[] movableScales = [];

    public DistrictOutline[] districts = [];
    public LotWidth[] lotWidths = [];
    public GroundPatch[] ground = [];

    /// <summary>The ground of lots in the town. Pieces with the same name belong together.</summary>
    public LotGround[] lotGrounds = [];

    /// <summary>Parts of the town's squares that have a different paving.</summary>
    public Paving[] squareSlices = [];

    public Cliff[] cliffs = [];
    public PlantGroup[] plants = [];

    /// <summary>The trees, stones and other small obstacles on locked expansions of the farm.</summary>
    public Obstacles[] obstacles = [];

    /// <summary>Large objects on locked expansions of the farm, such as an old cart. They disappear when the player buys the land.</summary>
    public PlantGroup[] landmarks = [];

    /// <summary>Objects on the river bed, which are visible at low water.</summary>
    public PlantGroup[] riverBed = [];

    public WildlifeGroup[] wildlife = [];
    public Ambience[] sounds = [];
    public MovingGroup[] movingGroups = [];

    /// <summary>The berths for the ships of the port.</summary>
    public Berth[] berths = [];

    /// <summary>The berths for the hydroplanes.</summary>
    public Berth[] planeBerths = [];

    public class CameraSizes
    {
        public float minSize;
        public float maxSize;
        public float startSize;

        /// <summary>The camera's usual first position, relative to the centre of <see cref="GlobalConfigs.cameraStartExpansionId"/>.</summary>
        public Vector2 startOffset;
    }

    /// <summary>A rectangle of cells in which the player can build roads. The cells are numbered row by row, along x.</summary>
    public class RoadBlock
    {
        /// <summary>The id under which profiles store the roads of this block.</summary>
        public byte id;

        public RectInt rect;

        /// <summary>The name of the tile that shows the roads.</summary>
        public string road = "farmRoad";

        /// <summary>The level of the first roads in this block if the profile lacks them. New farms use <see cref="HomeSceneData.startRoads"/>.</summary>
        public sbyte startFarmRoadLevel;
    }

    /// <summary>A map of tiles with one letter for each cell. A dot is a cell without a tile.</summary>
    public class TilePlan
    {
        /// <summary>The cell to which the first letter of the first row belongs. It has the lowest x and y coordinates of the map.</summary>
        public Vector2Int corner;

        public TileLetter[] tiles = [];

        /// <summary>One string for each y coordinate, with one letter for each x coordinate.</summary>
        public string[] rows = [];

        public RectInt Area => new(corner.x, corner.y, rows.Length > 0 ? rows[0].Length : 0, rows.Length);

        /// <summary>All cells that have a tile, with the names of the tiles.</summary>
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

    /// <summary>A street between two crossroads, given by their names.</summary>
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

        /// <summary>Whether most of the district's ground is sand, as at a quay.</summary>
        public bool isSandy;
    }

    /// <summary>The side length of a lot in the town. All lots are square.</summary>
    public class LotWidth
    {
        public SceneId lot;
        public float width;
    }

    public class GroundPatch
    {
        public string name = "";
        public GroundKind kind;

        /// <summary>The width of the sand around water.</summary>
        public float shore;

        /// <summary>The line along which water flows, in the direction of the current. Empty for still water.</summary>
        public Vector2[] current = [];

        /// <summary>The corners of the patch. Only the corners of water are drawn rounded.</summary>
        public Vector2[] outline = [];
    }

    /// <summary>A piece of ground in the town with its own surface, such as flagstones.</summary>
    public class Paving
    {
        /// <summary>The name of a surface from <c>content/singletons/CityBuilderConfig.json</c>.</summary>
        public string surface = "";

        public bool isRound;
        public Vector2[] outline = [];
    }

    /// <summary>A piece of ground on a lot in the town. Its outline is relative to the centre of the lot.</summary>
    public class LotGround : Paving
    {
        public string name = "";

        /// <summary>The building level at which the piece is visible, or 0 for an empty lot.</summary>
        /// <remarks>The pieces with the highest level are also visible at all higher building levels.</remarks>
        public int level;
    }

    /// <summary>Raised ground with cliffs around it.</summary>
    public class Cliff
    {
        /// <summary>The height above the surrounding ground, in cells.</summary>
        public float height;

        /// <summary>The corners of the raised ground. They are drawn rounded.</summary>
        public Vector2[] outline = [];
    }

    public enum GroundKind
    {
        Meadow,
        Forest,
        Water,
        Paving,
    }

    /// <summary>Plants or small objects of the same kind.</summary>
    public class PlantGroup
    {
        /// <summary>The name of the model. For models with several variants, such as oak1 and oak2, the name without the number.</summary>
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

    /// <summary>An ambient sound that can be heard near certain positions.</summary>
    public class Ambience
    {
        /// <summary>The name of the sound.</summary>
        public string sound = "";

        public Vector2[] at = [];

        /// <summary>The distance up to which the sound can be heard, in cells.</summary>
        public float reach;

        public float volume;

        /// <summary>The average pause before the sound is played again, in seconds. If 0, the sound plays without a break.</summary>
        public float pause;

        /// <summary>The building that must be finished before the sound can be heard, or None to play it always.</summary>
        public SceneId building;
    }

    /// <summary>A group of small animals that stay near a position. Keep it away from streets, because vehicles don't notice the animals.</summary>
    public class WildlifeGroup
    {
        public WildlifeKind kind;
        public Vector2 at;
        public float radius;
        public int count;

        /// <summary>The expansion of the farm on which the animals live until the player buys it, or -1 if they always stay.</summary>
        public int expansion = -1;
    }

    /// <summary>Birds or boats that move along a path.</summary>
    public class MovingGroup
    {
        public string[] models = [];

        /// <summary>The height above the ground, in cells.</summary>
        public float height;

        /// <summary>The speed in cells per second.</summary>
        public float speed;

        /// <summary>The pause before the next bird or boat starts, in seconds. If 0, all of them circle at the same time.</summary>
        public float pause;

        public Vector2[] path = [];
    }

    /// <summary>A position on the water for a ship or plane, with the paths on which it arrives and leaves.</summary>
    public class Berth
    {
        public Vector2 at;

        /// <summary>The path from the edge of the land to the berth.</summary>
        public Vector2[] entry = [];

        /// <summary>The path on which the ship or plane leaves the land, starting at the berth.</summary>
        public Vector2[] exit = [];
    }
}
