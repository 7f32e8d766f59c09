namespace Corvane.Modules;

/// <summary>The market's row of offers.</summary>
[ModuleVersion(2)]
public sealed partial class Market : Module<Market>, IModuleValidate, IMarketSimulation,
    IServerEventObserver<PlayerCity.UpgradeBuildingEvent>, IServerEventObserver<Inventory.LevelUpEvent>
{
    /// <summary>Null before the market is built; a bought offer leaves null in its place.</summary>
    public MarketOffer?[]? slots { get; internal set; }

    /// <summary>The last refresh, which keeps to a fixed grid.</summary>
    public Timestamp updated { get; internal set; }

    /// <summary>Until when each kind of offer stays away.</summary>
    public MarketGeneratorTypeCollection cooldownByType { get; internal set; } = new();

    /// <summary>Special offers that have been shown.</summary>
    public List<MarketSpecialOfferData> usedSpecials { get; internal set; } = [];

    public int purchasedSlots { get; internal set; }

    public Timestamp UpdateTime => updated + MarketData.Instance.updateDelay;

    public bool CanCreate => slots == null && MarketData.Instance.GetRequirement().Satisfied();

    public bool CanUpdate => slots != null && UpdateTime.Passed;

    public int NextSlotCost => WalletMath.Add(MarketData.Instance.firstSlotCost,
        WalletMath.Multiply(purchasedSlots, MarketData.Instance.slotCostIncrease));

    public bool NeedValidate => CanCreate;

    public override void Deserialize(SerializeMode mode)
    {
        cooldownByType ??= new();
        usedSpecials ??= [];
        usedSpecials.RemoveAll(offer => offer is null);
        for (int i = 0; i < slots?.Length; i++)
            if (slots[i] is { } offer && (DroppedContent.IsInCost(offer.cost) || DroppedContent.IsIn(offer.reward)))
                slots[i] = null;
    }

    public void Validate(bool reconnecting) => TryCreate();

    /// <summary>Opens the market as soon as its building stands.</summary>
    public bool TryCreate()
    {
        if (!CanCreate)
            return false;
        Create(MarketData.Instance.baseSlotCount);
        GenerateOffers();
        return true;
    }

    public void Create(int slotCount)
    {
        slots = new MarketOffer?[slotCount];
        updated = Timestamp.Null;
        usedSpecials = [];
        cooldownByType = new();
    }

    /// <summary>For the balance simulation: what the market would offer, refresh by refresh.</summary>
    public IEnumerable<MarketOffer?[]> MarketOffers(MarketTestConfig config)
    {
        Create(config.baseSlotCount);
        for (int i = 0; i < config.iterationCount; i++)
        {
            GenerateOffers();
            for (int bought = 0; i > 0 && bought < config.buySlotCount; bought++)
                AddSlot();
            yield return [.. slots!];
        }
    }

    bool IServerEventObserver<PlayerCity.UpgradeBuildingEvent>.Event(PlayerCity.UpgradeBuildingEvent data) =>
        data.sceneId == MarketData.Instance.needCitySlot && (slots != null || TryCreate());

    bool IServerEventObserver<Inventory.LevelUpEvent>.Event(Inventory.LevelUpEvent data) => TryCreate();
}
