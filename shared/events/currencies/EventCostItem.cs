namespace Corvane;

/// <summary>A currency of one event: lives, shovels and the like.</summary>
[ItemStackType(StackType.EventCostItem, ResourceType.EventHP)]
public class EventCostItem : UsedItemData
{
    protected override bool IconCanBeRepeated => true;
}
