namespace Corvane;

// The settings for the series of orders.
public partial class ArchitectureBureauData : IOrderAwardData
{
    public class OrderData
    {
        /// <summary>The range for the difficulty of each item of the order: the item's complexity, multiplied by its amount.</summary>
        public Range difficulty;

        /// <summary>The maximum production time for the required amount of each item. Ignored if no item fits the order's settings.</summary>
        public Duration maxDuration;
    }

    /// <summary>The time limit of a series of orders.</summary>
    public Duration ordersDuration;

    /// <summary>The time between the end of a series of orders and the start of the next one.</summary>
    public Duration ordersCooldown;

    /// <summary>The number of orders in a series.</summary>
    public int ordersCount;

    /// <summary>The chest for completing a series of orders.</summary>
    public FixedChest ordersReward = null!;

    /// <summary>The settings for each order of a series. The last entry applies to all further orders.</summary>
    public OrderData[] orders = [];

    // The items of an order.

    /// <summary>The number of player levels after which orders can ask for a newly available item.</summary>
    public int itemsLevelOffset = 2;

    /// <summary>The factor by which items that the order board doesn't ask for are more likely.</summary>
    public int maxItemWeight = 2;

    /// <summary>The maximum amount of an item in an order, depending on what produces the item. Ignored if no item fits the order's settings.</summary>
    public SourceLimit[] amountLimits = [];

    /// <summary>The possible numbers of items in an order, with their probabilities.</summary>
    public WeightedItem<int>[] slotCountWeights = [];

    // The award of an order. The coins and experience that its items are worth are multiplied by the first two settings.

    public LevelDependency expMultiplier;
    public LevelDependency moneyMultiplier;

    /// <inheritdoc cref="IOrderAwardData.ExpToMoneyConversion"/>
    public float expToMoneyConversion = 1;

    /// <inheritdoc cref="IOrderAwardData.MaxExpMoneyConversionFactor"/>
    public float maxExpMoneyConversionFactor = 0.3f;

    // The interface needs properties, but content files can only set fields.

    public LevelDependency ExpMultiplier => expMultiplier;
    public LevelDependency MoneyMultiplier => moneyMultiplier;
    public float ExpToMoneyConversion => expToMoneyConversion;
    public float MaxExpMoneyConversionFactor => maxExpMoneyConversionFactor;

    /// <summary>Returns the highest unlock level of the items that orders can ask for.</summary>
    /// <param name="level">The player's level.</param>
    public int GetItemsLevel(int level) => Math.Max(1, Math.Min(level, level - itemsLevelOffset));
}
