using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress on one map of an expedition: where the player has been, and which obstacles are cleared.</summary>
/// <remarks>
/// The server checks both by the zones of the map, whose indices come from <see cref="ExpeditionSceneData.GetZoneIndex"/>. All arrays here have one entry
/// for each zone. ExpeditionSceneProgress.Validation.cs adapts the progress to changes of the map.
/// </remarks>
[SharedSerializable]
public sealed partial class ExpeditionSceneProgress : ICollectionKey<ExpeditionSceneData>
{
    /// <summary>The cell on which the player's character stands.</summary>
    public Vector2Int avatarPosition { get; internal set; }

    /// <summary>The goal that has given the player access to the map.</summary>
    public ENodeSceneAccess? access { get; internal set; }

    /// <summary>The map's <see cref="ExpeditionSceneData.zoneObstacleHashes"/> when the obstacles were last compared with the configuration.</summary>
    public int[] zoneObstacleHashes { get; internal set; } = [];

    /// <summary>The indices of the zones that the player has entered.</summary>
    public OrderedHashSet<int> openZones { get; internal set; } = new();

    /// <summary>The number of cleared obstacles in each zone, for each kind of obstacle.</summary>
    public ItemCollection<ExpeditionObstacleData, int[]> clearedObstacleCount { get; internal set; } = new();

    /// <summary>The ids of recently cleared obstacles. When the list is full, they are moved to <see cref="ExpeditionObstacles"/>.</summary>
    public List<SceneId> cleared { get; internal set; } = [];

    /// <summary>The obstacles for which the player has paid only a part of the price.</summary>
    public SceneIdCollection<PartialObstacle> partialCleared { get; internal set; } = new();

    public ExpeditionSceneData SceneData { get; private set; } = null!;

    void ICollectionKey<ExpeditionSceneData>.SetKey(ExpeditionSceneData key) => SceneData = key;

    /// <summary>Creates the progress of a player who enters the map for the first time.</summary>
    internal static ExpeditionSceneProgress Create(ENodeSceneAccess access)
    {
        var map = access.scene!;
        var entered = new ExpeditionSceneProgress { access = access, avatarPosition = map.avatarSpawn, zoneObstacleHashes = [.. map.zoneObstacleHashes] };
        entered.openZones.Add(map.GetZoneIndex(map.avatarSpawn));
        return entered;
    }

    /// <summary>Returns whether the player can get to a position: a cell in a zone that the player has entered, or next to such a zone.</summary>
    /// <param name="position">A cell of the map.</param>
    /// <param name="obstacle">If not null, an obstacle of this kind must also be left in the cell's zone.</param>
    internal bool CanAccess(Vector2Int position, ExpeditionObstacleData? obstacle)
    {
        if (!SceneData.gridRect.Contains(position))
            return false;
        int zone = SceneData.GetZoneIndex(position);
        return SceneData.GetZonesAround(zone).Any(openZones.Contains) && (obstacle is null || IsLeft(obstacle, zone));
    }

    internal void MoveTo(Vector2Int position)
    {
        avatarPosition = position;
        openZones.Add(SceneData.GetZoneIndex(position));
    }

    /// <summary>Marks an obstacle as cleared.</summary>
    internal void Clear(SceneId sceneId, ExpeditionObstacleData obstacle, Vector2Int position)
    {
        int[] counts = GetClearedCounts(obstacle);
        counts[SceneData.GetZoneIndex(position)]++;
        cleared.Add(sceneId);
        if (cleared.Count < SceneData.clearedBufferCapacity)
            return;
        ExpeditionObstacles.Instance.FlushCleared(SceneData, cleared);
        cleared.Clear();
    }

    /// <summary>Returns the array in which the cleared obstacles of one kind are counted. Creates it for the first of them.</summary>
    int[] GetClearedCounts(ExpeditionObstacleData obstacle)
    {
        if (clearedObstacleCount[obstacle] is { Length: > 0 } existing)
            return existing;
        int[] created = new int[SceneData.GetZonesCount()];
        clearedObstacleCount[obstacle] = created;
        return created;
    }

    /// <summary>Returns whether a zone still contains an obstacle of this kind that the player hasn't cleared.</summary>
    bool IsLeft(ExpeditionObstacleData obstacle, int zone)
    {
        var zones = SceneData.GetObstacleZoneData(obstacle);
        if (zones is null)
            RequestBase.Fail($"There is no {obstacle} on {SceneData}");
        // The array is missing or empty until the player has cleared the first obstacle of this kind.
        int done = clearedObstacleCount[obstacle]?.ElementAtOrDefault(zone) ?? 0;
        return done < zones.GetCountInZone(zone);
    }
}
