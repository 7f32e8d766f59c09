namespace Corvane;

/// <summary>A currency for certain events, such as lives or shovels.</summary>
[ItemStackType(StackType.EventCostItem, ResourceType.EventHP)]
public class EventCostItem : UsedItemData
{
    protected override bool IconCanBeRepeated => true;
}
