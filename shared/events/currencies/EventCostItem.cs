namespace Corvane;

/// <summary>A currency that belongs to one event, such as lives or shovels.</summary>
[ItemStackType(StackType.EventCostItem, ResourceType.EventHP)]
public class EventCostItem : UsedItemData
{
    protected override bool IconCanBeRepeated => true;
}
