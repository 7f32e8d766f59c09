namespace Corvane;

/// <summary>A range that depends on the player's level.</summary>
public struct RangeLevelDependency
{
    public bool interpolate;
    public Range starting;
    public RangeLevelDependencyItem[] items;
}

public struct RangeLevelDependencyItem : ILevelDependencyItem<Range>, ILevelDependencyItem
{
    public int level;
    public Range value;

    readonly int ILevelDependencyItem<Range>.Level => level;
    readonly int ILevelDependencyItem.Level => level;
    readonly Range ILevelDependencyItem<Range>.Value => value;
    readonly object ILevelDependencyItem.Value => value;
}
