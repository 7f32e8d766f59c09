namespace Corvane;

/// <summary>The settings of the port. Its ships ask the player for items, sail away with them and return with awards.</summary>
/// <remarks>A ship has several slots. Each of them asks for some units of one item, and brings one award.</remarks>
public class CargoportConfig : GameItemSingleton<CargoportConfig>, IHasPrerequisites
{
    /// <summary>The price of a ship that doesn't come with the port.</summary>
    public struct ShipCost : IHasPrerequisites
    {
        public ItemStack[] cost;

        /// <summary>The tale that the player must complete before buying the ship. Can be empty.</summary>
        public Variant<TaleData> requiredTale;

        public readonly Requirement? GetRequirement() => Requirement.Tale(requiredTale.ToVariant());
    }

    /// <summary>The predefined cargo of one of the player's first ships.</summary>
    public class FirstOrder
    {
        public CargoportItem[] required = [];
    }

    /// <summary>A supply of awards, from which each slot of a ship takes one random unit. An empty pool is filled again, or the next one follows.</summary>
    public struct AwardPool
    {
        public ItemStack[] awards;

        /// <summary>The number of times that all awards of this pool are given out before the next pool follows. 0 repeats the pool forever.</summary>
        public int repeat;
    }

    /// <summary>The ticket that pays for one slot of a ship instead of the items.</summary>
    public TicketData Ticket = null!;

    /// <summary>The building in the town that the player needs for the port. If empty, all players have the port.</summary>
    public Variant<CitySlotData> requireBuilding;

    /// <summary>The number of ships that a player can have at each level. The <c>starting</c> value is the number that comes with the port.</summary>
    public LevelDependency shipsCountByLevel;

    /// <summary>The prices of additional ships, in the order in which players buy them.</summary>
    public ShipCost[] shipCost = [];

    /// <summary>The shortest and longest duration of a ship's journey, depending on the player's level. Use <see cref="GetRoundTime"/> to read it.</summary>
    public CargoportTimeData[] RoundTime = [];

    // The settings from here to difficultByLevel are for random orders. They don't apply to the predefined ones of the first ships.

    /// <summary>The number of player levels after which orders can ask for a newly available item. With 2, an item of level 8 follows at level 10.</summary>
    public int itemsLevelOffset = 2;

    /// <summary>The maximum number of different items in an order.</summary>
    public int maxUniqueItems = 3;

    /// <summary>The maximum number of slots for the same item. The last of the different items fills all remaining slots, even if these are more.</summary>
    public int maxItemDuplicates = 3;

    /// <summary>The factor by which items that the order board doesn't ask for are more likely.</summary>
    public int maxItemWeight = 2;

    /// <summary>The maximum amount of an item in one slot, depending on what produces the item. Ignored if no item fits the order's settings.</summary>
    public SourceLimit[] amountLimits = [];

    /// <summary>The possible numbers of slots, with their probabilities.</summary>
    public WeightedItem<int>[] slotCountWeights = [];

    /// <summary>The range for the difficulty of the items in one slot: the complexity of the item, multiplied by its amount.</summary>
    public RangeLevelDependency difficultByLevel;

    /// <summary>The predefined orders of the first ships. Later orders are random.</summary>
    public FirstOrder[] firstOrders = [];

    /// <summary>The factor by which the items' experience is multiplied when the player loads a slot.</summary>
    public int addItemExpMultiplier = 3;

    /// <summary>The awards that ships bring, in the order in which the pools are used. The last pool is used forever.</summary>
    public AwardPool[] awardPools = [];

    /// <summary>The rewarded video that ends the journey of a ship.</summary>
    public CargoportAdvertisementData speedupAdvertisementData = null!;

    /// <summary>The player's level from which the port can be built, or 0 if it needs no building.</summary>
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
