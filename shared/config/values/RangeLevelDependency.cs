using Corvane.Modules;

namespace Corvane;

/// <summary>A range that depends on the player's level, such as the difficulty of the orders that ships bring.</summary>
public struct RangeLevelDependency
{
    /// <summary>Whether ranges between two rows are interpolated. If not, a row's range applies until the next row.</summary>
    public bool interpolate;

    /// <summary>The range at levels below the first row of <see cref="items"/>. With interpolation, the range at level 1.</summary>
    public Range starting;

    /// <summary>The rows of the table, in ascending order of their levels. If this is null or empty, <see cref="starting"/> applies at all levels.</summary>
    public RangeLevelDependencyItem[] items;

    /// <summary>The range at the current player's level.</summary>
    public readonly Range Current => GetAtLevel(Inventory.InstanceReadonly.level);

    public readonly Range GetAtLevel(int level) =>
        items.GetAtLevel<RangeLevelDependencyItem, Range>(level, starting, interpolate ? Lerp : null);

    static Range Lerp(Range a, Range b, float t) =>
        new(LevelDependencyExt.Lerp(a.min, b.min, t), LevelDependencyExt.Lerp(a.max, b.max, t));
}

/// <summary>A row of <see cref="RangeLevelDependency.items"/>.</summary>
public struct RangeLevelDependencyItem : ILevelDependencyItem<Range>
{
    /// <summary>The lowest player level at which the range applies.</summary>
    public int level;

    public Range value;

    readonly int ILevelDependencyItem.Level => level;
    readonly Range ILevelDependencyItem<Range>.Value => value;
}
