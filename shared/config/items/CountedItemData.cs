namespace Corvane;

/// <summary>Something that the player has in numbers, but not in the barn.</summary>
public abstract class CountedItemData : UsedItemData, ISeasonPassAwardItem
{
    [KeyGeneration("[type].[name].desc.seasonpass")]
    public Lkey seasonPassDescription = new();

    public Lkey GetSeasonPassDescription() => seasonPassDescription;
}
