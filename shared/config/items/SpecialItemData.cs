namespace Corvane;

/// <summary>An item outside the barn: rubies, golden feed, compasses.</summary>
[ItemStackType(StackType.SpecialItem, ResourceType.SpecialItem)]
public class SpecialItemData : CountedItemData, IHasLimit
{
    public int limit;

    [KeyGeneration("[type].[name].[fieldName]")]
    public Lkey notEnoghResourcesHeader = new();

    [KeyGeneration("[type].[name].[fieldName]")]
    public Lkey notEnoughResourcesDesc = new();

    int IHasLimit.Limit => limit;
}
