namespace Corvane.Modules;

/// <summary>What the player has cleared from the maps of the expeditions, but for the latest obstacles.</summary>
public sealed partial class ExpeditionObstacles : Module<ExpeditionObstacles>
{
    public ItemCollection<ExpeditionSceneData, SceneIdBitArray> progress { get; internal set; } = new();

    public void CreateProgress(ExpeditionSceneData scene) => progress[scene] = new();

    public void ResetProgress(ExpeditionSceneData scene) => progress.Remove(scene);

    public bool IsCleared(ExpeditionSceneData scene, SceneId sceneId) => progress.TryGetValue(scene, out var cleared) && cleared[sceneId];

    public void FlushCleared(ExpeditionSceneData scene, IReadOnlyCollection<SceneId> buffer)
    {
        if (!progress.TryGetValue(scene, out var cleared))
            progress[scene] = cleared = new();
        foreach (var id in buffer)
            cleared[id] = true;
    }

    /// <summary>As many as there is room for: enough to tell one time from another.</summary>
    public int CountClearedObstacles(ExpeditionSceneData scene) => progress[scene]?.Length ?? 0;

    public override void Deserialize(SerializeMode mode) => progress ??= new();
}
