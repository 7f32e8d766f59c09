namespace Corvane;

/// <summary>The settings of the port, whose ships ask for items and bring awards.</summary>
public class CargoportConfig : GameItemSingleton<CargoportConfig>, IHasPrerequisites
{
    public struct ShipCost : IHasPrerequisites
    {
        public ItemStack[] cost;
        public Variant<TaleData> requiredTale;

        public readonly Requirement? GetRequirement() => Requirement.Tale(requiredTale.ToVariant());
    }

    /// <summary>The predefined cargo of one of the player's first ships.</summary>
    public class FirstOrder
    {
        public CargoportItem[] required = [];
    }

    public struct AwardPool
    {
        public ItemStack[] awards;

        /// <summary>The number of times that all awards of this pool are given out before the next pool follows. 0 repeats the pool forever.</summary>
        public int repeat;
    }

    /// <summary>The ticket that pays for one slot of a ship instead of the items.</summary>
    public TicketData Ticket = null!;

    public Variant<CitySlotData> requireBuilding;
    public LevelDependency shipsCountByLevel;

    /// <summary>The prices of additional ships, in the order in which they are bought.</summary>
    public ShipCost[] shipCost = [];

    /// <summary>The duration of a ship's journey, depending on the player's level.</summary>
    public CargoportTimeData[] RoundTime = [];

    /// <summary>The number of player levels after which orders can ask for a newly available item.</summary>
    public int itemsLevelOffset = 2;

    public int maxUniqueItems = 3;

    /// <summary>The maximum number of slots for the same item, except for the order's last item, which fills all remaining slots.</summary>
    public int maxItemDuplicates = 3;

    /// <summary>The factor by which items that the order board doesn't ask for are more likely.</summary>
    public int maxItemWeight = 2;

    /// <summary>The maximum amount of an item in one slot, depending on what produces the item. Ignored if no item fits the order's settings.</summary>
    public SourceLimit[] amountLimits = [];

    /// <summary>The possible numbers of slots, with their probabilities.</summary>
    public WeightedItem<int>[] slotCountWeights = [];

    /// <summary>The difficulty of the items in one slot: the complexity of the item, multiplied by its amount.</summary>
    public RangeLevelDependency difficultByLevel;

    /// <summary>The predefined orders of the first ships. Later orders are random.</summary>
    public FirstOrder[] firstOrders = [];

    /// <summary>The factor by which the items' experience is multiplied when the player loads a slot.</summary>
    public int addItemExpMultiplier = 3;

    public AwardPool[] awardPools = [];
    public CargoportAdvertisementData speedupAdvertisementData = null!;

    /// <summary>The player's level from which the port can be built.</summary>
    public int Level => requireBuilding.ToVariant() is { } building ? CityData.Instance.GetBuildingUnlockLevel(building) : 0;

    public Requirement? GetRequirement() =>
        requireBuilding.ToVariant() is { } building ? Requirement.CityBuildingUnlockedAndBuilt(building) : null;

    /// <summary>Returns the highest unlock level of the items that orders can ask for.</summary>
    /// <param name="level">The player's level.</param>
    public int GetItemsLevel(int level) => Math.Max(1, Math.Min(level, level - itemsLevelOffset));

    public CargoportTimeData GetRoundTime(int level) =>
        RoundTime.GetAtLevel(level, CargoportTimeData.ZERO, (row, _) => row.level, CargoportTimeData.Lerp);

    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        foreach (var pool in awardPools)
            context.AddUsage(pool.awards, this, Level, required: false);
        foreach (var ship in shipCost)
            context.AddUsage(ship.cost, this, Level, required: true);
    }
}
