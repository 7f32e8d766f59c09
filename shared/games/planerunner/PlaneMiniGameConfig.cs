namespace Corvane;

/// <summary>The configuration of the tracks for the plane race.</summary>
public class PlaneMiniGameConfig : GameItemSingleton<PlaneMiniGameConfig>
{
    public ChainLevelGenerator chainLevelGenerator = new();

    /// <summary>Generates tracks without a fixed order. Not used by the plane race.</summary>
    public SegmentLevelGenerator segmentGenerator = new();
}
