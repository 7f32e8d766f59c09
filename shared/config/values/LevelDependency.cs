using Corvane.Modules;

namespace Corvane;

/// <summary>A number that depends on the player's level.</summary>
public struct LevelDependency
{
    /// <summary>Blend between rows; otherwise a row holds until the next one.</summary>
    public bool interpolate;

    /// <summary>The value before the first row.</summary>
    public float starting;

    /// <summary>In ascending order of their levels.</summary>
    public LevelDependencyItem[] items;

    /// <summary>At the current player's level.</summary>
    public readonly float Current => GetAtLevel(Inventory.InstanceReadonly.level);

    public readonly float GetAtLevel(int level) =>
        items.GetAtLevel<LevelDependencyItem, float>(level, starting, interpolate ? LevelDependencyExt.Lerp : null);

    /// <summary><see cref="Current"/> without its fraction.</summary>
    public static implicit operator int(LevelDependency dependency) => IntMath.Truncate(dependency.Current);
}

public struct LevelDependencyItem : ILevelDependencyItem<float>, ILevelDependencyItem
{
    public int level;
    public float value;

    readonly int ILevelDependencyItem<float>.Level => level;
    readonly int ILevelDependencyItem.Level => level;
    readonly float ILevelDependencyItem<float>.Value => value;
    readonly object ILevelDependencyItem.Value => value;
}
