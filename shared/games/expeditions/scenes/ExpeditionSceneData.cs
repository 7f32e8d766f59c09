using System.Numerics;

namespace Corvane;

/// <summary>The map of an expedition: a grid of cells, and the objects and characters on it.</summary>
/// <remarks>
/// The content build creates the map from a drawing made of letters. It sets everything that is on the map (ground, objects, characters, the landing cell),
/// the map's area, and the numbers of obstacles in each zone. Content files set only sizes, distances and capacities.
/// </remarks>
public class ExpeditionSceneData : SceneData
{
    /// <summary>The length of a square's edge, in cells. Each letter in the drawing of the map is one square.</summary>
    public const int SquareCells = 2;

    /// <summary>The maximum width of a map, in squares of <see cref="SquareCells"/> cells. The ids of objects depend on it, so it must not change.</summary>
    public const int MostSquares = 128;

    /// <summary>The cell on which the player arrives.</summary>
    public Vector2Int avatarSpawn;

    /// <summary>The capacity of <see cref="ExpeditionSceneProgress.cleared"/>. When full, its ids move to <see cref="Modules.ExpeditionObstacles"/>.</summary>
    public int clearedBufferCapacity = 100;

    /// <summary>The area of the map, in cells.</summary>
    public RectInt gridRect;

    /// <summary>The length of a cell's edge, in world units.</summary>
    public float cellSize = 0.5f;

    /// <summary>The size of a zone, in cells. The server checks the player's movements by zones.</summary>
    public Vector2Int gridZoneSize = Vector2Int.one;

    /// <summary>The number of obstacles in each zone, for each kind of obstacle.</summary>
    public ObstacleZoneData[] obstaclesByZone = [];

    /// <summary>A hash of the obstacles in each zone. If it changes, the zone's number of cleared obstacles is reset to 0.</summary>
    public int[] zoneObstacleHashes = [];

    /// <summary>The minimum width of a passage, in cells. Land behind narrower passages stays covered by clouds, and hints avoid such passages.</summary>
    public int passSize = 2;

    /// <summary>The width of the thin clouds around the visible land, in cells.</summary>
    public int frontierSize = 1;

    /// <summary>The longest path that the player's character walks completely, in cells. On longer paths, the middle part is skipped.</summary>
    public int maxPathCellsSize = 20;

    /// <summary>If the middle part of a long path is skipped, the number of cells that the character walks before and after it.</summary>
    public int afterTeleportCells = 6;

    /// <summary>The ground of the map: a string for each row, with a letter for each square. People can walk on dots.</summary>
    public string[] ground = [];

    /// <summary>The objects on the map, grouped by kind.</summary>
    public ExpeditionObjectGroup[] places = [];

    /// <summary>The ids of objects that are visible above the clouds until the player reaches them.</summary>
    public SceneId[] landmarks = [];

    /// <summary>The characters who wait on the map.</summary>
    public ExpeditionPersonData[] people = [];

    /// <summary>Returns whether characters can walk on the ground of a cell. Objects that may stand there aren't considered.</summary>
    public bool IsPassable(Vector2Int cell) =>
        gridRect.Contains(cell) && ground[(cell.y - gridRect.y) / SquareCells][(cell.x - gridRect.x) / SquareCells] == '.';

    /// <summary>Returns the number of zones in each direction: x is the number of columns, y the number of rows.</summary>
    public Vector2Int GetZonesArraySize()
    {
        // Rounds up, because the last zones can reach beyond the map.
        int columns = (gridRect.width + gridZoneSize.x - 1) / gridZoneSize.x;
        int rows = (gridRect.height + gridZoneSize.y - 1) / gridZoneSize.y;
        return new(columns, rows);
    }

    public int GetZonesCount()
    {
        var size = GetZonesArraySize();
        return size.x * size.y;
    }

    /// <summary>Returns the index of the zone to which a cell of the map belongs. Zones are numbered column by column.</summary>
    public int GetZoneIndex(Vector2Int cell)
    {
        int column = (cell.x - gridRect.x) / gridZoneSize.x;
        int row = (cell.y - gridRect.y) / gridZoneSize.y;
        return column * GetZonesArraySize().y + row;
    }

    public ObstacleZoneData? GetObstacleZoneData(ExpeditionObstacleData obstacle) => Array.Find(obstaclesByZone, zones => obstacle.Equals(zones.obstacle));

    /// <summary>Returns whether the map has this object, with this id, at this position.</summary>
    public bool Has(ExpeditionEntityData thing, SceneId id, Vector2Int position) =>
        position == GetPosition(id) && Array.Exists(places, group => thing.Equals(group.entity) && group.ids.Contains(id));

    /// <summary>Returns the cell with the lowest coordinates that an object covers. The object's id is made from it, so a moved object gets a new id.</summary>
    /// <remarks>
    /// The content build gives an object at the square (x, y) the id 1 + x + y * <see cref="MostSquares"/>. Its maps always begin at the cell (0, 0).
    /// </remarks>
    public static Vector2Int GetPosition(SceneId id) => new(((int)id - 1) % MostSquares * SquareCells, ((int)id - 1) / MostSquares * SquareCells);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        if (gridZoneSize.x < 1 || gridZoneSize.y < 1)
            result.LogError("Ширина и длина зоны gridZoneSize должны быть больше нуля", Validation.Flags.Default);
        base.Validate(context, result);
    }
}

/// <summary>The number of obstacles of one kind in each zone of a map.</summary>
public class ObstacleZoneData
{
    public ExpeditionObstacleData? obstacle;

    /// <summary>The number of obstacles in each zone, by <see cref="ExpeditionSceneData.GetZoneIndex"/>.</summary>
    public int[] zones = [];

    public int GetCountInZone(int zoneIndex) => zoneIndex >= 0 && zoneIndex < zones.Length ? zones[zoneIndex] : 0;
}

/// <summary>All objects of one kind on a map.</summary>
public class ExpeditionObjectGroup
{
    public ExpeditionEntityData entity = null!;
    public SceneId[] ids = [];
}

/// <summary>A character who waits on the map, from the start of one goal until another goal is completed.</summary>
public class ExpeditionPersonData
{
    public CharacterData character = null!;

    /// <summary>The character's position, in squares of <see cref="ExpeditionSceneData.SquareCells"/> cells.</summary>
    public Vector2 at;

    /// <summary>The goal with whose start the character appears. Null if the character is there from the beginning.</summary>
    public ExpeditionNode? from;

    /// <summary>The goal after which the character leaves. Null if the character stays until the expedition ends.</summary>
    public ExpeditionNode? until;
}
