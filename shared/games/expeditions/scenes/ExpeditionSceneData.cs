using System.Numerics;

namespace Corvane;

/// <summary>The map of an expedition: a grid of cells, and what stands on it.</summary>
/// <remarks>What is marked so is made by the content build out of the letters of the map.</remarks>
public class ExpeditionSceneData : SceneData
{
    /// <summary>Of a square of the map, along its edge.</summary>
    public const int SquareCells = 2;

    /// <summary>Squares in a row, as the things on a map are numbered. No map is wider.</summary>
    public const int MostSquares = 128;

    /// <summary>Where the player lands. Made by the build.</summary>
    public Vector2Int avatarSpawn;

    /// <summary>So many cleared obstacles are kept at hand before they move into the large set.</summary>
    public int clearedBufferCapacity = 100;

    /// <summary>All cells. Made by the build.</summary>
    public RectInt gridRect;

    /// <summary>In the world.</summary>
    public float cellSize = 0.5f;

    /// <summary>In cells.</summary>
    public Vector2Int gridZoneSize = Vector2Int.one;

    /// <summary>How many obstacles stand in each zone. Made by the build.</summary>
    public ObstacleZoneData[] obstaclesByZone = [];

    /// <summary>A zone whose obstacles have changed is counted anew. Made by the build.</summary>
    public int[] zoneObstacleHashes = [];

    /// <summary>The width of a way, in cells, that the clouds open and the hints point along.</summary>
    public int passSize = 2;

    /// <summary>The width of the clouds' edge around cleared land, in cells.</summary>
    public int frontierSize = 1;

    /// <summary>Longer walks are cut short.</summary>
    public int maxPathCellsSize = 20;

    /// <summary>Cells that are walked on either side of such a cut.</summary>
    public int afterTeleportCells = 6;

    /// <summary>A sign for each square, row by row: a point where people can walk, if nothing stands there. Made by the build.</summary>
    public string[] ground = [];

    /// <summary>What stands on the map. Made by the build.</summary>
    public ExpeditionPlaces[] places = [];

    /// <summary>Those of them that stand above the clouds until they are reached. Made by the build.</summary>
    public SceneId[] landmarks = [];

    /// <summary>Who waits on the map. Made by the build.</summary>
    public ExpeditionPersonData[] people = [];

    /// <summary>Neither water nor rock nor thick wood. Things that stand there don't count.</summary>
    public bool IsPassable(Vector2Int cell) =>
        gridRect.Contains(cell) && ground[(cell.y - gridRect.y) / SquareCells][(cell.x - gridRect.x) / SquareCells] == '.';

    /// <summary>Columns and rows.</summary>
    public Vector2Int GetZonesArraySize() =>
        new((int)MathF.Ceiling((float)gridRect.width / gridZoneSize.x), (int)MathF.Ceiling((float)gridRect.height / gridZoneSize.y));

    public int GetZonesCount()
    {
        var size = GetZonesArraySize();
        return size.x * size.y;
    }

    /// <summary>Column by column.</summary>
    public int GetZoneIndex(Vector2Int cell) =>
        (int)MathF.Floor((float)(cell.x - gridRect.x) / gridZoneSize.x) * GetZonesArraySize().y + (int)MathF.Floor((float)(cell.y - gridRect.y) / gridZoneSize.y);

    public ObstacleZoneData? GetObstacleZoneData(ExpeditionObstacleData obstacle) => Array.Find(obstaclesByZone, zones => obstacle.Equals(zones.obstacle));

    /// <summary>That thing stands there.</summary>
    public bool Has(ExpeditionEntityData thing, SceneId id, Vector2Int position) =>
        position == GetPosition(id) && Array.Find(places, kind => thing.Equals(kind.entity)) is { } kind && Array.IndexOf(kind.ids, id) >= 0;

    /// <summary>The first cell of a thing. Things are numbered by the squares where they begin, so whatever is moved counts as new.</summary>
    public static Vector2Int GetPosition(SceneId id) => new(((int)id - 1) % MostSquares * SquareCells, ((int)id - 1) / MostSquares * SquareCells);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        if (gridZoneSize.x < 1 || gridZoneSize.y < 1)
            result.LogError("Ширина и длина зоны gridZoneSize должны быть больше нуля", Validation.Flags.Default);
        base.Validate(context, result);
    }
}

/// <summary>How many obstacles of a kind stand in each zone.</summary>
public class ObstacleZoneData
{
    public ExpeditionObstacleData? obstacle;
    public int[] zones = [];

    public int GetCountInZone(int zoneIndex) => zoneIndex >= 0 && zoneIndex < zones.Length ? zones[zoneIndex] : 0;
}

/// <summary>Where all things of a kind stand.</summary>
public class ExpeditionPlaces
{
    public ExpeditionEntityData entity = null!;
    public SceneId[] ids = [];
}

/// <summary>Somebody who waits on the map, from the beginning of one goal until another is reached.</summary>
public class ExpeditionPersonData
{
    public CharacterData character = null!;

    /// <summary>In squares.</summary>
    public Vector2 at;

    public ExpeditionNode? from;

    /// <summary>None: to the end.</summary>
    public ExpeditionNode? until;
}
