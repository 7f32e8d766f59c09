namespace Corvane.Modules;

/// <summary>The obstacles that the player has cleared on the maps of expeditions, except for the latest ones.</summary>
/// <remarks>The latest ones are in <see cref="ExpeditionSceneProgress.cleared"/>, so that this larger module changes less often.</remarks>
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

    /// <summary>Returns the length of the bit array, for analytics. It depends on the highest id of a cleared obstacle, not on their number.</summary>
    public int CountClearedObstacles(ExpeditionSceneData scene) => progress[scene]?.Length ?? 0;

    public override void Deserialize(SerializeMode mode) => progress ??= new();
}
