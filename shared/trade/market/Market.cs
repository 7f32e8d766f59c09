namespace Corvane.Modules;

/// <summary>The market, where the player buys items. It has a row of slots with one offer each. A refresh replaces all offers.</summary>
[ModuleVersion(2)]
public sealed partial class Market : Module<Market>, IModuleValidate,
    IServerEventObserver<PlayerCity.UpgradeBuildingEvent>, IServerEventObserver<Inventory.LevelUpEvent>
{
    /// <summary>The offers in the slots. Null before the market is created. An entry is null after its offer has been bought.</summary>
    public MarketOffer?[]? slots { get; internal set; }

    /// <summary>The time at which the last refresh was due. For a paid refresh, the time of the payment.</summary>
    public Timestamp updated { get; internal set; }

    /// <summary>The end of the cooldown for each type of offer. Until then, no offer of this type is generated.</summary>
    public MarketGeneratorTypeCollection cooldownByType { get; internal set; } = new();

    /// <summary>Special offers that have already appeared. They appear again only after all others.</summary>
    public List<MarketSpecialOfferData> usedSpecials { get; internal set; } = [];

    /// <summary>The number of slots that the player has bought. It only determines the price of the next one.</summary>
    public int purchasedSlots { get; internal set; }

    /// <summary>The time from which the next refresh is free.</summary>
    public Timestamp UpdateTime => updated + MarketData.Instance.updateDelay;

    /// <summary>Whether the player has the market's building, but the market has no slots yet.</summary>
    public bool CanCreate => slots == null && MarketData.Instance.GetRequirement().Satisfied();

    /// <summary>Whether the player can refresh the offers for free.</summary>
    public bool CanUpdate => slots != null && UpdateTime.Passed;

    /// <summary>The price of the next slot, in diamonds.</summary>
    public int NextSlotCost => WalletMath.Add(MarketData.Instance.firstSlotCost,
        WalletMath.Multiply(purchasedSlots, MarketData.Instance.slotCostIncrease));

    public bool NeedValidate => CanCreate;

    public override void Deserialize(SerializeMode mode)
    {
        cooldownByType ??= new();
        usedSpecials ??= [];
        usedSpecials.RemoveAll(offer => offer is null);
        // An update can remove items from the game. Offers that contain them disappear.
        for (int i = 0; i < slots?.Length; i++)
            if (slots[i] is { } offer && (DroppedContent.IsInCost(offer.cost) || DroppedContent.IsIn(offer.reward)))
                slots[i] = null;
    }

    public void Validate(bool reconnecting) => TryCreate();

    /// <summary>Creates the market and its first offers. Does nothing if the market already exists or its building is missing.</summary>
    /// <returns>True if the market was created.</returns>
    public bool TryCreate()
    {
        if (!CanCreate)
            return false;
        Create(MarketData.Instance.baseSlotCount);
        GenerateOffers();
        return true;
    }

    /// <summary>Creates empty slots, and forgets everything about earlier offers. The price of the next slot stays the same.</summary>
    public void Create(int slotCount)
    {
        slots = new MarketOffer?[slotCount];
        updated = Timestamp.Null;
        usedSpecials = [];
        cooldownByType = new();
    }

    /// <summary>Creates the market when its building is built. Later upgrades of the building also count as a change of this module.</summary>
    bool IServerEventObserver<PlayerCity.UpgradeBuildingEvent>.Event(PlayerCity.UpgradeBuildingEvent data) =>
        data.sceneId == MarketData.Instance.needCitySlot && (slots != null || TryCreate());

    /// <summary>Creates the market if the building was already there, but the player's level was too low for it.</summary>
    bool IServerEventObserver<Inventory.LevelUpEvent>.Event(Inventory.LevelUpEvent data) => TryCreate();
}
