namespace Corvane;

/// <summary>A chest for players from a level on.</summary>
public struct MixedChestLevelDependencyItem : ILevelDependencyItem<MixedChest>, ILevelDependencyItem
{
    public int level;
    public MixedChest value;

    public readonly int Level => level;
    public readonly MixedChest Value => value;
    readonly object ILevelDependencyItem.Value => Value;
}
