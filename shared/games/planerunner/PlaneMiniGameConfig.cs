namespace Corvane;

/// <summary>The configuration of the tracks for the river race.</summary>
public class PlaneMiniGameConfig : GameItemSingleton<PlaneMiniGameConfig>
{
    public ChainLevelGenerator chainLevelGenerator = new();

    /// <summary>An unused generator, which puts segments together at random. The river race uses <see cref="chainLevelGenerator"/> instead.</summary>
    public SegmentLevelGenerator segmentGenerator = new();
}
