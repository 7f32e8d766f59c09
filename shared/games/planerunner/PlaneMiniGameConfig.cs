namespace Corvane;

/// <summary>The tracks of the plane race.</summary>
public class PlaneMiniGameConfig : GameItemSingleton<PlaneMiniGameConfig>
{
    public ChainLevelGenerator chainLevelGenerator = new();

    /// <summary>For tracks without a fixed order. The race doesn't use it.</summary>
    public SegmentLevelGenerator segmentGenerator = new();
}
