using Corvane.Modules;

namespace Corvane;

/// <summary>A number that depends on the player's level.</summary>
public struct LevelDependency
{
    /// <summary>Whether values between two rows are interpolated. If not, a row's value applies until the next row.</summary>
    public bool interpolate;

    /// <summary>The value at levels below the first row of <see cref="items"/>. With interpolation, the value at level 1.</summary>
    public float starting;

    /// <summary>The rows of the table, in ascending order of their levels.</summary>
    public LevelDependencyItem[] items;

    /// <summary>The value at the current player's level.</summary>
    public readonly float Current => GetAtLevel(Inventory.InstanceReadonly.level);

    public readonly float GetAtLevel(int level) =>
        items.GetAtLevel<LevelDependencyItem, float>(level, starting, interpolate ? LevelDependencyExt.Lerp : null);

    /// <summary>Returns <see cref="Current"/> without its fractional part.</summary>
    public static implicit operator int(LevelDependency dependency) => IntMath.Truncate(dependency.Current);
}

public struct LevelDependencyItem : ILevelDependencyItem<float>
{
    public int level;
    public float value;

    readonly int ILevelDependencyItem.Level => level;
    readonly float ILevelDependencyItem<float>.Value => value;
}
