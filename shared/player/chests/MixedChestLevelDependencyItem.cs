namespace Corvane;

/// <summary>A chest for players from a level on.</summary>
public struct MixedChestLevelDependencyItem : ILevelDependencyItem<MixedChest>, ILevelDependencyItem
{
    public int level;
    public MixedChest value;

    public readonly int Level => level;

    /// <summary>As the current player's experiments make it.</summary>
    public readonly MixedChest Value => value.ToVariant();

    readonly object ILevelDependencyItem.Value => Value;
}
