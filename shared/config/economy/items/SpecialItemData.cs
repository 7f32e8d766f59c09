namespace Corvane;

/// <summary>An item outside the barn: rubies, golden feed, compasses.</summary>
[ItemStackType(StackType.SpecialItem, ResourceType.SpecialItem)]
public class SpecialItemData : GameItem, ISeasonPassAwardItem, IHasLimit
{
    public int limit;

    [KeyGeneration("[type].[name].desc.seasonpass")]
    public Lkey seasonPassDescription = new();

    public Lkey notEnoghResourcesHeader = new();
    public Lkey notEnoughResourcesDesc = new();

    int IHasLimit.Limit => limit;

    public Lkey GetSeasonPassDescription() => seasonPassDescription;
}
