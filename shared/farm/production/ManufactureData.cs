namespace Corvane;

/// <summary>A feed mill. Each item that it accepts gives points, and enough points make a portion of feed.</summary>
public class ManufactureData : BuildingData
{
    /// <summary>The number of loads of wheat that complete the first portion of feed in the tutorial.</summary>
    const int TutorialWheat = 3;

    public enum FeedType
    {
        CowsAndChicks = 0,
        LamasAndPigs = 1,
    }

    public struct IncomingStack
    {
        public ItemStack item;

        /// <summary>The points for one load, that is, for the whole stack in <see cref="item"/>.</summary>
        public int point;
    }

    public class Manufacture
    {
        /// <summary>The items that the player receives for one finished portion of feed.</summary>
        public ItemStack[] reward = [];

        public IncomingStack[] incoming = [];

        /// <summary>The number of points that make one portion.</summary>
        public int capacity;

        /// <summary>The number of finished portions that the mill can store.</summary>
        public int slotCount;

        public FeedType type;

        public ItemData? RewardItem => reward.FirstOrDefault(stack => stack.stackType == StackType.Item).item;

        /// <summary>Returns the points for one load of the item, or 0 if the mill doesn't accept it.</summary>
        public int GetPoints(ItemData item) => incoming.FirstOrDefault(stack => stack.item.itemId == item.itemId).point;
    }

    [KeyGeneration("[type].[name]_FeedDesc")]
    public Lkey feedDesc = new();

    public Manufacture manufacture = new();

    /// <summary>Whether this is the kind of mill that the feed tutorial uses.</summary>
    public bool SupportTutorial => Equals(GlobalConfigs.Instance.entities.feedMill);

    protected override int GetLevel() => LowestInstanceLevel();

    /// <summary>Returns the points that the mill contains when the tutorial starts.</summary>
    /// <param name="points">The points for one load of wheat.</param>
    public int GetTutorialStartFill(out int points)
    {
        points = manufacture.GetPoints(GlobalConfigs.Instance.items.wheat);
        return manufacture.capacity - TutorialWheat * points;
    }

    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        int level = perInstanceData is [var first, ..] ? first.requiredLevel : 1;
        context.AddUsage(manufacture.reward, this, level, required: false);
        context.AddUsage(manufacture.incoming.Select(stack => stack.item), this, level, required: true);
    }
}
