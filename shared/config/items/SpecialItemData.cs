namespace Corvane;

/// <summary>An item that isn't stored in the barn, such as rubies or golden feed.</summary>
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
