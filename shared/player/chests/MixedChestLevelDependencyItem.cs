namespace Corvane;

/// <summary>A chest for players from a certain level on.</summary>
public struct MixedChestLevelDependencyItem : ILevelDependencyItem<MixedChest>
{
    public int level;
    public MixedChest value;

    public readonly int Level => level;

    /// <summary>The chest, with the changes of the current player's experiments.</summary>
    public readonly MixedChest Value => value.ToVariant();
}
