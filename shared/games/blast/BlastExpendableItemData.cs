namespace Corvane;

/// <summary>An item that the player can use once on a puzzle board, such as a rake.</summary>
[ItemStackType(StackType.BlastExpendableItem, ResourceType.BlastExpendable)]
public abstract class BlastExpendableItemData : UsedItemData
{
    /// <summary>The amount of the item with which players start an event. Applies only until they have finished the item's tutorial.</summary>
    public int startAmount;

    /// <summary>The price of one item, in diamonds.</summary>
    public int cashCost;

    /// <summary>The number of items that are sold together.</summary>
    public int buyAmount;

    /// <summary>The animation that is played over the cell on which the item is used.</summary>
    public AssetReferenceGameObject vfx = new();

    /// <summary>The time from the start of the animation until the item takes effect, in seconds. If it is 0, the item takes effect at the end.</summary>
    public float vfxDelay;

    public Lkey tooltipKey = new();
    public Lkey tutorialKey = new();

    /// <summary>The tutorial that introduces the item.</summary>
    public abstract TutorialId TutorialId { get; }

    /// <summary>Applies the item to a cell, which must contain a tile.</summary>
    internal abstract BlastFieldChanges Apply(BlastLevel level, Vector2Int position);
}

/// <summary>A rake. It removes a single tile or hits a single obstacle.</summary>
public class BlastRakeExpendableItemData : BlastExpendableItemData
{
    public override TutorialId TutorialId => TutorialId.BlastEventRakeExpendable;

    internal override BlastFieldChanges Apply(BlastLevel level, Vector2Int position) => level.HitTile(position);
}
