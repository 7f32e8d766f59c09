namespace Corvane.Modules;

/// <summary>The market, with slots that each contain one offer.</summary>
[ModuleVersion(2)]
public sealed partial class Market : Module<Market>, IModuleValidate, IMarketSimulation,
    IServerEventObserver<PlayerCity.UpgradeBuildingEvent>, IServerEventObserver<Inventory.LevelUpEvent>
{
    /// <summary>The offers. Null before the market is built; an entry is null after its offer has been bought.</summary>
    public MarketOffer?[]? slots { get; internal set; }

    /// <summary>The time at which the last refresh was due. For a paid refresh, the time of the payment.</summary>
    public Timestamp updated { get; internal set; }

    /// <summary>The end of the cooldown for each type of offer. Until then, no offer of this type is generated.</summary>
    public MarketGeneratorTypeCollection cooldownByType { get; internal set; } = new();

    /// <summary>Special offers that have already appeared.</summary>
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

    /// <summary>Creates the market's offers if its building is built and there are no offers yet.</summary>
    /// <returns>True if they were created.</returns>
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

    /// <summary>Returns the offers of several refreshes, for simulations of the game's balance. Replaces the profile's own offers.</summary>
    /// <remarks>Only use this with a profile that is created for the simulation. Its other modules determine the offers, too.</remarks>
    public IEnumerable<MarketOffer?[]> MarketOffers(MarketTestConfig config)
    {
        Create(config.baseSlotCount);
        for (int i = 0; i < config.iterationCount; i++)
        {
            GenerateOffers();
            // The first offers are those of a new market, in which the player hasn't bought slots yet.
            if (i > 0)
                for (int bought = 0; bought < config.buySlotCount; bought++)
                    AddSlot();
            yield return [.. slots!];
        }
    }

    /// <summary>Creates the offers when the market's building is built. Later upgrades of the building also count as a change of this module.</summary>
    bool IServerEventObserver<PlayerCity.UpgradeBuildingEvent>.Event(PlayerCity.UpgradeBuildingEvent data) =>
        data.sceneId == MarketData.Instance.needCitySlot && (slots != null || TryCreate());

    bool IServerEventObserver<Inventory.LevelUpEvent>.Event(Inventory.LevelUpEvent data) => TryCreate();
}
