namespace Corvane;

/// <summary>A building that takes many kinds of goods for points, and turns a full load of points into a product: the feed mills.</summary>
public class ManufactureData : BuildingData
{
    /// <summary>The tutorial leaves so much wheat for the player to put in.</summary>
    const int TutorialWheat = 3;

    public enum FeedType
    {
        CowsAndChicks = 0,
        LamasAndPigs = 1,
    }

    public struct IncomingStack
    {
        public ItemStack item;

        /// <summary>For each unit.</summary>
        public int point;
    }

    public class Manufacture
    {
        /// <summary>What one full load gives.</summary>
        public ItemStack[] reward = [];

        public IncomingStack[] incoming = [];

        /// <summary>Points that make a full load.</summary>
        public int capacity;

        /// <summary>Finished loads that fit in.</summary>
        public int slotCount;

        public FeedType type;

        public ItemData? RewardItem => reward.FirstOrDefault(stack => stack.stackType == StackType.Item).item;

        /// <summary>For one unit of the item; 0 when the building doesn't take it.</summary>
        public int GetPoints(ItemData item) => incoming.FirstOrDefault(stack => stack.item.itemId == item.itemId).point;
    }

    [KeyGeneration("[type].[name]_FeedDesc")]
    public Lkey feedDesc = new();

    public Manufacture manufacture = new();

    /// <summary>The mill on which players learn to make feed.</summary>
    public bool SupportTutorial => Equals(GlobalConfigs.Instance.entities.feedMill);

    protected override int GetLevel() => LowestInstanceLevel();

    /// <summary>The load with which the tutorial starts, and what one unit of wheat adds to it.</summary>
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
