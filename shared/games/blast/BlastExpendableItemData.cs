namespace Corvane;

/// <summary>Helps once on a puzzle board.</summary>
[ItemStackType(StackType.BlastExpendableItem, ResourceType.BlastExpendable)]
public abstract class BlastExpendableItemData : UsedItemData
{
    /// <summary>Who doesn't know it yet has at least so many when an event begins.</summary>
    public int startAmount;

    /// <summary>Of one.</summary>
    public int cashCost;

    /// <summary>How many are sold together.</summary>
    public int buyAmount;

    /// <summary>Seen where it is used.</summary>
    public AssetReferenceGameObject vfx = new();

    /// <summary>Seconds until it takes effect.</summary>
    public float vfxDelay;

    public Lkey tooltipKey = new();
    public Lkey tutorialKey = new();

    /// <summary>The lesson that introduces it.</summary>
    public abstract TutorialId TutorialId { get; }

    /// <summary>Uses it on a cell in which something lies.</summary>
    internal abstract BlastFieldChanges Apply(BlastLevel level, Vector2Int position);
}

/// <summary>Takes or hits a single piece.</summary>
public class BlastRakeExpendableItemData : BlastExpendableItemData
{
    public override TutorialId TutorialId => TutorialId.BlastEventRakeExpendable;

    internal override BlastFieldChanges Apply(BlastLevel level, Vector2Int position) => level.HitTile(position);
}
