namespace Corvane;

/// <summary>The cargo port: ships that ask for goods and bring rewards.</summary>
public class CargoportConfig : GameItemSingleton<CargoportConfig>, IHasPrerequisites
{
    public struct ShipCost : IHasPrerequisites
    {
        public ItemStack[] cost;
        public Variant<TaleData> requiredTale;

        public readonly Requirement? GetRequirement() => Requirement.Tale(requiredTale.ToVariant());
    }

    /// <summary>The fixed cargo of one of the first ships.</summary>
    public class FirstOrder
    {
        public CargoportItem[] required = [];
    }

    public struct AwardPool
    {
        public ItemStack[] awards;

        /// <summary>How many ships use the pool before the next one comes; 0 keeps it for good.</summary>
        public int repeat;
    }

    /// <summary>Pays for one slot of a ship instead of the goods.</summary>
    public TicketData Ticket = null!;

    public Variant<CitySlotData> requireBuilding;
    public LevelDependency shipsCountByLevel;

    /// <summary>Prices of further ships, in the order in which they are bought.</summary>
    public ShipCost[] shipCost = [];

    /// <summary>How long a loaded ship is away.</summary>
    public CargoportTimeData[] RoundTime = [];

    /// <summary>Orders ask for what the player could have so many levels ago.</summary>
    public int itemsLevelOffset = 2;

    public int maxUniqueItems = 3;

    /// <summary>Slots for one item; the last item of an order takes all that are left.</summary>
    public int maxItemDuplicates = 3;

    public int maxItemWeight = 2;
    public SourceLimit[] amountLimits = [];
    public WeightedItem<int>[] slotCountWeights = [];
    public RangeLevelDependency difficultByLevel;

    /// <summary>The first ships ask for these; later orders are generated.</summary>
    public FirstOrder[] firstOrders = [];

    /// <summary>Loading a slot gives the goods' experience so many times.</summary>
    public int addItemExpMultiplier = 3;

    public AwardPool[] awardPools = [];
    public CargoportAdvertisementData speedupAdvertisementData = null!;

    /// <summary>The player level at which the port can be built.</summary>
    public int Level => requireBuilding.ToVariant() is { } building ? CityData.Instance.GetBuildingUnlockLevel(building) : 0;

    public Requirement? GetRequirement() =>
        requireBuilding.ToVariant() is { } building ? Requirement.CityBuildingUnlockedAndBuilt(building) : null;

    /// <summary>The level whose items orders ask a player for.</summary>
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
