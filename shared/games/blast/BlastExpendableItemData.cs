namespace Corvane;

/// <summary>Helps once on a puzzle board.</summary>
[ItemStackType(StackType.BlastExpendableItem, ResourceType.BlastExpendable)]
public class BlastExpendableItemData : GameItem
{
    public int cashCost;
}
