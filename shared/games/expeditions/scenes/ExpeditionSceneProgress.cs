using Corvane.Modules;

namespace Corvane;

/// <summary>A map as the player left it.</summary>
[SharedSerializable]
public sealed class ExpeditionSceneProgress : ICollectionKey<ExpeditionSceneData>
{
    public Vector2Int avatarPosition { get; internal set; }

    /// <summary>How the player came here.</summary>
    public ENodeSceneAccess? access { get; internal set; }

    /// <summary>As they were when the obstacles were counted.</summary>
    public int[] zoneObstacleHashes { get; internal set; } = [];

    /// <summary>Where the player has been.</summary>
    public OrderedHashSet<int> openZones { get; internal set; } = new();

    /// <summary>So many of a kind were cleared in each zone.</summary>
    public ItemCollection<ExpeditionObstacleData, int[]> clearedObstacleCount { get; internal set; } = new();

    /// <summary>The latest ones. All before them are in <see cref="ExpeditionObstacles"/>, which changes less often.</summary>
    public List<SceneId> cleared { get; internal set; } = [];

    public SceneIdCollection<PartialObstacle> partialCleared { get; internal set; } = new();

    public ExpeditionSceneData SceneData { get; private set; } = null!;

    internal bool IsValid => access is not null && SceneData.Equals(access.scene) && access.CanAccessScene();

    /// <summary>Designers have changed them since they were counted.</summary>
    internal bool HasNewObstacles
    {
        get
        {
            if (zoneObstacleHashes.Length == 0)
                return false;
            int[] now = SceneData.zoneObstacleHashes;
            for (int i = 0; i < now.Length; i++)
                if (i >= zoneObstacleHashes.Length || now[i] != zoneObstacleHashes[i])
                    return true;
            return false;
        }
    }

    void ICollectionKey<ExpeditionSceneData>.SetKey(ExpeditionSceneData key) => SceneData = key;

    internal static ExpeditionSceneProgress Create(ENodeSceneAccess access)
    {
        var map = access.scene!;
        var entered = new ExpeditionSceneProgress { access = access, avatarPosition = map.avatarSpawn, zoneObstacleHashes = [.. map.zoneObstacleHashes] };
        entered.openZones.Add(map.GetZoneIndex(map.avatarSpawn));
        return entered;
    }

    /// <summary>The player can have come there, and an obstacle of the kind can still stand there.</summary>
    internal bool CanAccess(Vector2Int position, ExpeditionObstacleData? obstacle)
    {
        if (!SceneData.gridRect.Contains(position))
            return false;
        int zone = SceneData.GetZoneIndex(position);
        if (!HasOpenNeighbour(zone))
            return false;
        if (obstacle is null)
            return true;
        var places = SceneData.GetObstacleZoneData(obstacle);
        if (places is null)
            RequestBase.Fail($"There is no {obstacle} on {SceneData}");
        int count = places.GetCountInZone(zone);
        return count > 0 && (clearedObstacleCount[obstacle] is not { Length: > 0 } done || done[zone] < count);
    }

    internal void MoveTo(Vector2Int position)
    {
        avatarPosition = position;
        openZones.Add(SceneData.GetZoneIndex(position));
    }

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

    /// <summary>Where obstacles have changed, none counts as cleared. Those that were stay so.</summary>
    internal void CountObstaclesAnew()
    {
        int[] now = SceneData.zoneObstacleHashes;
        int[] before = zoneObstacleHashes;
        Array.Resize(ref before, now.Length);
        foreach (var (obstacle, stored) in clearedObstacleCount.ToArray())
        {
            int[] counts = stored;
            Array.Resize(ref counts, now.Length);
            for (int i = 0; i < now.Length; i++)
                if (now[i] != before[i])
                    counts[i] = 0;
            clearedObstacleCount[obstacle] = counts;
        }
        zoneObstacleHashes = [.. now];
    }

    /// <summary>Makes what an older build hasn't stored, and leads the player back onto a map that has become smaller.</summary>
    internal void Repair()
    {
        zoneObstacleHashes ??= [];
        openZones ??= new();
        clearedObstacleCount ??= new();
        cleared ??= [];
        partialCleared ??= new();
        foreach (var part in partialCleared.Values)
            part.Repair();
        // Zones have other numbers on a map of another size.
        if (!SceneData.gridRect.Contains(avatarPosition) || openZones.Count > 0 && !openZones.Contains(SceneData.GetZoneIndex(avatarPosition)))
            avatarPosition = SceneData.avatarSpawn;
        openZones.Add(SceneData.GetZoneIndex(avatarPosition));
    }

    bool HasOpenNeighbour(int zone)
    {
        var size = SceneData.GetZonesArraySize();
        int column = zone / size.y, row = zone % size.y;
        for (int x = Math.Max(column - 1, 0); x <= Math.Min(column + 1, size.x - 1); x++)
            for (int y = Math.Max(row - 1, 0); y <= Math.Min(row + 1, size.y - 1); y++)
                if (openZones.Contains(x * size.y + y))
                    return true;
        return false;
    }
}

/// <summary>An obstacle that is paid for in part.</summary>
[SharedSerializable]
public sealed class PartialObstacle
{
    public int energySpent { get; internal set; }

    /// <summary>What the player got for it.</summary>
    public List<ItemStack> awardsTaken { get; internal set; } = [];

    internal void Repair() => awardsTaken ??= [];
}

public static class SceneAccessExtensions
{
    /// <summary>The player may go there now.</summary>
    public static bool CanAccessScene(this ENodeSceneAccess node) =>
        Expeditions.InstanceReadonly.GetExpeditionState(node.owner) == ExpeditionState.Active && Expeditions.InstanceReadonly.IsNodeUnlocked(node, out _);
}
