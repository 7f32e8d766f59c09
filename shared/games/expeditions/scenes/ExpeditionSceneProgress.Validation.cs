namespace Corvane;

// Adapts the progress to a map that has changed since the profile was stored:
// 1. Repair runs whenever the profile is loaded. It only corrects data that would make other code fail.
// 2. After a login, ExpeditionScenes.Validate deletes progress that isn't valid any more, and lets the player clear new obstacles.
public sealed partial class ExpeditionSceneProgress
{
    /// <summary>Whether the player still has access to the map. Otherwise, the progress must be deleted.</summary>
    internal bool IsValid => access is not null && SceneData.Equals(access.scene) && access.CanAccessScene();

    /// <summary>Whether the obstacles of any zone have changed, so that <see cref="ResetChangedZones"/> must be called.</summary>
    /// <remarks>Always false for progress from versions of the game that stored no hashes, because nothing shows then what has changed.</remarks>
    internal bool HasNewObstacles => zoneObstacleHashes.Length > 0 && ChangedZones.Any();

    /// <summary>The indices of the zones whose obstacles have changed.</summary>
    IEnumerable<int> ChangedZones => Enumerable.Range(0, SceneData.zoneObstacleHashes.Length)
        .Where(zone => zone >= zoneObstacleHashes.Length || zoneObstacleHashes[zone] != SceneData.zoneObstacleHashes[zone]);

    /// <summary>Resets the number of cleared obstacles in each zone whose obstacles have changed, so that the player can clear the new ones.</summary>
    internal void ResetChangedZones()
    {
        foreach (var (obstacle, stored) in clearedObstacleCount.ToArray())
        {
            int[] counts = stored;
            // The map may also have more or fewer zones than before.
            Array.Resize(ref counts, SceneData.zoneObstacleHashes.Length);
            foreach (int zone in ChangedZones)
                counts[zone] = 0;
            clearedObstacleCount[obstacle] = counts;
        }
        zoneObstacleHashes = [.. SceneData.zoneObstacleHashes];
    }

    /// <summary>Adds data that older versions of the game didn't store, and moves the player back to the start if their position is no longer valid.</summary>
    internal void Repair()
    {
        zoneObstacleHashes ??= [];
        openZones ??= new();
        clearedObstacleCount ??= new();
        cleared ??= [];
        partialCleared ??= new();
        if (!IsPositionValid())
            avatarPosition = SceneData.avatarSpawn;
        openZones.Add(SceneData.GetZoneIndex(avatarPosition));
    }

    /// <summary>Returns whether the player's position is on the map, in a zone that the player has entered.</summary>
    /// <remarks>
    /// If the size of the map has changed, its zones have other indices, so the stored ones may now mean other zones. That does no harm: the player can
    /// then get to more zones than before, but only on paths that the client finds.
    /// </remarks>
    bool IsPositionValid()
    {
        if (!SceneData.gridRect.Contains(avatarPosition))
            return false;
        // Without any entered zones, the profile doesn't show where the player has been.
        return openZones.Count == 0 || openZones.Contains(SceneData.GetZoneIndex(avatarPosition));
    }
}
