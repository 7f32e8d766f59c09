namespace Corvane;

/// <summary>The grass that grows on the farm and wants to be cut.</summary>
public class GrassData : GameItemSingleton<GrassData>
{
    public GrassEntityData[] entities = [];
    public DurationRange spawnDelay;
    public DurationRange fisrtSpawnDelay;

    /// <summary>How many patches may stand at once.</summary>
    public LevelDependency maxCount;
}
