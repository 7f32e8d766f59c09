using Corvane.Modules;

namespace Corvane;

/// <summary>A range that depends on the player's level.</summary>
public struct RangeLevelDependency
{
    public bool interpolate;
    public Range starting;
    public RangeLevelDependencyItem[] items;

    /// <summary>The range at the current player's level.</summary>
    public readonly Range Current => GetAtLevel(Inventory.InstanceReadonly.level);

    public readonly Range GetAtLevel(int level) =>
        items.GetAtLevel<RangeLevelDependencyItem, Range>(level, starting, interpolate ? Lerp : null);

    static Range Lerp(Range a, Range b, float t) =>
        new(LevelDependencyExt.Lerp(a.min, b.min, t), LevelDependencyExt.Lerp(a.max, b.max, t));
}

public struct RangeLevelDependencyItem : ILevelDependencyItem<Range>
{
    public int level;
    public Range value;

    readonly int ILevelDependencyItem.Level => level;
    readonly Range ILevelDependencyItem<Range>.Value => value;
}
