using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress on one map of an expedition.</summary>
/// <remarks>
/// The map is divided into zones. The server checks by zones where the player can get to, and counts how many obstacles of each kind are cleared.
/// <see cref="ExpeditionSceneData.GetZoneIndex"/> numbers the zones column by column. All arrays here have one entry for each zone.
/// </remarks>
[SharedSerializable]
public sealed class ExpeditionSceneProgress : ICollectionKey<ExpeditionSceneData>
{
    public Vector2Int avatarPosition { get; internal set; }

    /// <summary>The goal that has given the player access to the map.</summary>
    public ENodeSceneAccess? access { get; internal set; }

    /// <summary>A hash of the obstacles in each zone, with which changes in the map's configuration are detected.</summary>
    public int[] zoneObstacleHashes { get; internal set; } = [];

    /// <summary>The indices of the zones that the player has entered.</summary>
    public OrderedHashSet<int> openZones { get; internal set; } = new();

    /// <summary>The number of cleared obstacles in each zone, for each kind of obstacle.</summary>
    public ItemCollection<ExpeditionObstacleData, int[]> clearedObstacleCount { get; internal set; } = new();

    /// <summary>The ids of recently cleared obstacles. When the list is full, they are moved to <see cref="ExpeditionObstacles"/>.</summary>
    public List<SceneId> cleared { get; internal set; } = [];

    public SceneIdCollection<PartialObstacle> partialCleared { get; internal set; } = new();

    public ExpeditionSceneData SceneData { get; private set; } = null!;

    internal bool IsValid => access is not null && SceneData.Equals(access.scene) && access.CanAccessScene();

    /// <summary>Whether the configuration has changed the obstacles of a zone, so that its number of cleared obstacles must be reset.</summary>
    /// <remarks>Without stored hashes, nothing shows whether the obstacles have changed.</remarks>
    internal bool HasNewObstacles => zoneObstacleHashes.Length > 0 && ChangedZones.Any();

    /// <summary>The zones whose obstacles the configuration has changed.</summary>
    IEnumerable<int> ChangedZones => Enumerable.Range(0, SceneData.zoneObstacleHashes.Length)
        .Where(zone => zone >= zoneObstacleHashes.Length || zoneObstacleHashes[zone] != SceneData.zoneObstacleHashes[zone]);

    void ICollectionKey<ExpeditionSceneData>.SetKey(ExpeditionSceneData key) => SceneData = key;

    internal static ExpeditionSceneProgress Create(ENodeSceneAccess access)
    {
        var map = access.scene!;
        var entered = new ExpeditionSceneProgress { access = access, avatarPosition = map.avatarSpawn, zoneObstacleHashes = [.. map.zoneObstacleHashes] };
        entered.openZones.Add(map.GetZoneIndex(map.avatarSpawn));
        return entered;
    }

    /// <summary>Returns whether the player can get to a position.</summary>
    /// <param name="position">A cell of the map.</param>
    /// <param name="obstacle">If not null, an obstacle of this kind must also be left in the cell's zone.</param>
    internal bool CanAccess(Vector2Int position, ExpeditionObstacleData? obstacle)
    {
        if (!SceneData.gridRect.Contains(position))
            return false;
        int zone = SceneData.GetZoneIndex(position);
        return HasOpenNeighbour(zone) && (obstacle is null || IsLeft(obstacle, zone));
    }

    internal void MoveTo(Vector2Int position)
    {
        avatarPosition = position;
        openZones.Add(SceneData.GetZoneIndex(position));
    }

    /// <summary>Marks an obstacle as cleared.</summary>
    internal void Clear(SceneId sceneId, ExpeditionObstacleData obstacle, Vector2Int position)
    {
        cleared.Add(sceneId);
        if (clearedObstacleCount[obstacle] is not { Length: > 0 } counts)
            clearedObstacleCount[obstacle] = counts = new int[SceneData.GetZonesCount()];
        counts[SceneData.GetZoneIndex(position)]++;
        if (cleared.Count < SceneData.clearedBufferCapacity)
            return;
        ExpeditionObstacles.Instance.FlushCleared(SceneData, cleared);
        cleared.Clear();
    }

    /// <summary>Resets the number of cleared obstacles in each zone whose obstacles have changed, so that the player can clear the new ones.</summary>
    internal void ResetChangedZones()
    {
        foreach (var (obstacle, stored) in clearedObstacleCount.ToArray())
        {
            int[] counts = stored;
            Array.Resize(ref counts, SceneData.zoneObstacleHashes.Length);
            foreach (int zone in ChangedZones)
                counts[zone] = 0;
            clearedObstacleCount[obstacle] = counts;
        }
        zoneObstacleHashes = [.. SceneData.zoneObstacleHashes];
    }

    /// <summary>Adds data that older versions of the game didn't store. Moves the player back onto the map if it has become smaller.</summary>
    internal void Repair()
    {
        zoneObstacleHashes ??= [];
        openZones ??= new();
        clearedObstacleCount ??= new();
        cleared ??= [];
        partialCleared ??= new();
        // If the size of the map has changed, its zones have other indices. The player may then be in a zone that doesn't count as open.
        // Profiles without any open zones say nothing about that.
        bool isOnMap = SceneData.gridRect.Contains(avatarPosition);
        if (!isOnMap || openZones.Count > 0 && !openZones.Contains(SceneData.GetZoneIndex(avatarPosition)))
            avatarPosition = SceneData.avatarSpawn;
        openZones.Add(SceneData.GetZoneIndex(avatarPosition));
    }

    /// <summary>Whether a zone still contains an obstacle of this kind that the player hasn't cleared.</summary>
    bool IsLeft(ExpeditionObstacleData obstacle, int zone)
    {
        var zones = SceneData.GetObstacleZoneData(obstacle);
        if (zones is null)
            RequestBase.Fail($"There is no {obstacle} on {SceneData}");
        // The array is missing or empty until the player has cleared the first obstacle of this kind.
        int done = clearedObstacleCount[obstacle]?.ElementAtOrDefault(zone) ?? 0;
        return done < zones.GetCountInZone(zone);
    }

    /// <summary>Whether the player has entered a zone or one of those around it.</summary>
    bool HasOpenNeighbour(int zone)
    {
        // Zones are numbered column by column, as in ExpeditionSceneData.GetZoneIndex.
        var size = SceneData.GetZonesArraySize();
        int column = zone / size.y, row = zone % size.y;
        for (int x = Math.Max(column - 1, 0); x <= Math.Min(column + 1, size.x - 1); x++)
            for (int y = Math.Max(row - 1, 0); y <= Math.Min(row + 1, size.y - 1); y++)
                if (openZones.Contains(x * size.y + y))
                    return true;
        return false;
    }
}
