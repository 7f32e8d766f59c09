namespace Corvane.Modules;

/// <summary>The player's progress on the maps of expeditions.</summary>
/// <remarks>
/// A map is divided into zones. The server lets the player enter a zone only if they have been in an adjacent one, and clear
/// only as many obstacles there as the zone contains. The exact path is checked only by the client.
/// </remarks>
public sealed partial class ExpeditionScenes : Module<ExpeditionScenes>, IModuleValidate
{
    /// <summary>The map on which the player is now, or null if the player is at home.</summary>
    public ExpeditionSceneData? scene { get; internal set; }

    /// <summary>The player's progress on all maps that they have entered.</summary>
    public ItemCollection<ExpeditionSceneData, ExpeditionSceneProgress> progress { get; internal set; } = new();

    public bool NeedValidate
    {
        get
        {
            if (scene is not null)
                return true;
            foreach (var map in progress.Values)
                if (!map.IsValid || map.HasNewObstacles)
                    return true;
            return false;
        }
    }

    public bool IsCleared(SceneIdRef sceneRef) => sceneRef.scene is ExpeditionSceneData map && IsCleared(map, sceneRef.id);

    public bool IsCleared(ExpeditionSceneData map, SceneId sceneId) =>
        progress.TryGetValue(map, out var entered) && (entered.cleared.Contains(sceneId) || ExpeditionObstacles.InstanceReadonly.IsCleared(map, sceneId));

    /// <summary>Returns the energy that the player has already paid for an obstacle that isn't cleared yet.</summary>
    public int GetEnergySpent(ExpeditionSceneData map, SceneId sceneId) => progress[map]?.partialCleared[sceneId]?.energySpent ?? 0;

    public Vector2Int GetAvatarPosition(ExpeditionSceneData map) => progress[map]?.avatarPosition ?? map.avatarSpawn;

    /// <summary>Returns the expedition on which the player has entered a map, or null if they haven't entered it.</summary>
    public ExpeditionData? GetExpedition(ExpeditionSceneData map) => progress[map]?.access?.owner;

    /// <summary>Deletes the player's progress on a map.</summary>
    public void ResetProgress(ExpeditionSceneData map)
    {
        progress.Remove(map);
        ExpeditionObstacles.Instance.ResetProgress(map);
        if (map.Equals(scene))
            scene = null;
    }

    public void Validate(bool reconnecting)
    {
        if (!reconnecting)
            scene = null;
        foreach (var map in progress.Values.Where(map => !map.IsValid).Select(map => map.SceneData).ToArray())
            ResetProgress(map);
        foreach (var map in progress.Values)
            if (map.HasNewObstacles)
                map.ResetChangedZones();
    }

    public override void Deserialize(SerializeMode mode)
    {
        progress ??= new();
        foreach (var map in progress.Values)
            map.Repair();
    }

    /// <summary>Raised when the player has cleared an obstacle on a map.</summary>
    public readonly record struct ObstacleCleared(ExpeditionSceneData scene, ExpeditionObstacleData obstacle) : IServerEvent;
}
