namespace Corvane.Modules;

/// <summary>The maps of the expeditions as the player left them.</summary>
/// <remarks>
/// A map is divided into zones. The player may step into a zone beside one that they have been in, and may clear there
/// as many obstacles of a kind as stand in it. The way between is the client's matter.
/// </remarks>
public sealed partial class ExpeditionScenes : Module<ExpeditionScenes>, IModuleValidate
{
    /// <summary>Where the player is. None at home.</summary>
    public ExpeditionSceneData? scene { get; internal set; }

    /// <summary>All maps that were entered.</summary>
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

    /// <summary>What was paid already for an obstacle that still stands.</summary>
    public int GetEnergySpent(ExpeditionSceneData map, SceneId sceneId) => progress[map]?.partialCleared[sceneId]?.energySpent ?? 0;

    public Vector2Int GetAvatarPosition(ExpeditionSceneData map) => progress[map]?.avatarPosition ?? map.avatarSpawn;

    /// <summary>The one on which the player came there.</summary>
    public ExpeditionData? GetExpedition(ExpeditionSceneData map) => progress[map]?.access?.owner;

    /// <summary>The map becomes as if nobody had been there.</summary>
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
                map.CountObstaclesAnew();
    }

    public override void Deserialize(SerializeMode mode)
    {
        progress ??= new();
        foreach (var map in progress.Values)
            map.Repair();
    }

    /// <summary>The player has cleared an obstacle out of the way.</summary>
    public readonly record struct ObstacleCleared(ExpeditionSceneData scene, ExpeditionObstacleData obstacle) : IServerEvent;
}
