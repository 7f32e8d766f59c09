namespace Corvane;

/// <summary>An item of which players can own several, but which isn't stored in the barn.</summary>
public abstract class CountedItemData : UsedItemData, ISeasonPassAwardItem
{
    [KeyGeneration("[type].[name].desc.seasonpass")]
    public Lkey seasonPassDescription = new();

    public Lkey GetSeasonPassDescription() => seasonPassDescription;
}
