namespace Corvane;

// The zones into which the map is divided. By zones, the server checks where the player can get to and how many obstacles are cleared. Zones are numbered
// column by column. Profiles contain these numbers.
public partial class ExpeditionSceneData
{
    /// <summary>The size of a zone, in cells. Set in content files.</summary>
    public Vector2Int gridZoneSize = Vector2Int.one;

    /// <summary>The number of obstacles in each zone, for each kind of obstacle. Set by the content build.</summary>
    public ObstacleZoneData[] obstaclesByZone = [];

    /// <summary>A hash of the obstacles in each zone, set by the content build. If it changes, the zone's number of cleared obstacles is reset to 0.</summary>
    public int[] zoneObstacleHashes = [];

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

    /// <summary>Returns the index of the zone to which a cell of the map belongs.</summary>
    public int GetZoneIndex(Vector2Int cell)
    {
        int column = (cell.x - gridRect.x) / gridZoneSize.x;
        int row = (cell.y - gridRect.y) / gridZoneSize.y;
        return column * GetZonesArraySize().y + row;
    }

    /// <summary>Returns the indices of a zone and of the zones around it, including diagonal neighbours.</summary>
    public IEnumerable<int> GetZonesAround(int zone)
    {
        var size = GetZonesArraySize();
        int column = zone / size.y, row = zone % size.y;
        for (int x = Math.Max(column - 1, 0); x <= Math.Min(column + 1, size.x - 1); x++)
            for (int y = Math.Max(row - 1, 0); y <= Math.Min(row + 1, size.y - 1); y++)
                yield return x * size.y + y;
    }

    /// <summary>Returns the numbers of obstacles of one kind, or null if the map has none of them.</summary>
    public ObstacleZoneData? GetObstacleZoneData(ExpeditionObstacleData obstacle) => Array.Find(obstaclesByZone, zones => obstacle.Equals(zones.obstacle));

    /// <inheritdoc/>
    /// <remarks>The error is written for the game designers, in their language.</remarks>
    public override void Validate(Validation.Context context, Validation.Result result)
    {
        if (gridZoneSize.x < 1 || gridZoneSize.y < 1)
            result.LogError("Ширина и длина зоны gridZoneSize должны быть больше нуля", Validation.Flags.Default);
        base.Validate(context, result);
    }
}
