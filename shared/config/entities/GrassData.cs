namespace Corvane;

/// <summary>The settings of the grass that grows on the farm for the player to cut.</summary>
public class GrassData : GameItemSingleton<GrassData>
{
    public GrassEntityData[] entities = [];
    public DurationRange spawnDelay;
    public DurationRange fisrtSpawnDelay;

    /// <summary>The maximum number of grass patches on the farm at the same time.</summary>
    public LevelDependency maxCount;
}
