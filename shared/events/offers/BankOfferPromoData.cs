namespace Corvane;

/// <summary>An offer of currencies and goods, shown in the bank or on a screen of its own.</summary>
public class BankOfferPromoData : DiscountPurchasePromoData
{
    /// <summary>Whether the offer stays available after a purchase.</summary>
    public bool canBuyRepeatedly;

    /// <summary>Whether the offer has a screen of its own. Otherwise, it is shown in the bank.</summary>
    public bool showPromoDialog;

    /// <summary>Whether the offer opens automatically when it is new. <see cref="PromoData.forceShow"/> limits later openings.</summary>
    public bool autoShow;

    /// <summary>The offer's badge, such as "20% off".</summary>
    public PromoTicketType ticketType;

    /// <summary>The number on the badge.</summary>
    public int ticketParam;

    /// <summary>The contents of the offer. Some kinds of offers add more, or choose others for the player: see <see cref="Items"/>.</summary>
    public List<ItemStackPromo> items = [];

    // The title and the picture above the contents, on the offer's own screen.
    public Lkey itemsHeader = new();
    public Icon itemsIcon = new();

    /// <summary>The offer's picture in the bank.</summary>
    public AssetReferenceTexture poster = new();

    // What the player needs before the offer can start. GetRequirement checks all of it.

    /// <summary>The number with which the player's level is compared, or 0 for any level.</summary>
    public int level;
    public CompareType levelCompareType = CompareType.GreaterOrEqual;

    /// <summary>Whether the player must have bought something for real money before, or must not have.</summary>
    public PayingRequirement payingRequirement;

    /// <summary>The states that other promotions must have.</summary>
    public PromoStateRequirement[] promoRequirements = [];

    /// <summary>The minimum time since the player last bought a regular package in the same bank (<see cref="PurchasePromoData.bankType"/>).</summary>
    public Duration noBuyTime;

    /// <summary>Conditions for the number of diamonds or coins that the player has.</summary>
    public PurchasePromoRequirements.CurrencyRequirement[] currencyRequirements = [];

    // How the offer ends, except by its time limit or a purchase.

    /// <summary>The player level from which each new level, and each purchase for real money, ends the offer.</summary>
    /// <remarks>
    /// For example, an offer with the value 20 ends when the player reaches level 20. If it only starts then, it ends at level 21. An offer that shouldn't end
    /// this way needs a value above the highest level.
    /// </remarks>
    public int levelNoMore;

    /// <summary>Whether new levels end the offer only for players who have paid before. If false, they end it for everybody.</summary>
    public bool canHideByLevelOnlyForPaying = true;

    /// <summary>Other offers that end when this one is completed, but not when its time runs out. Those that haven't started yet count as ended.</summary>
    public PromoData[] abortPromos = [];

    public bool ShowOfferInBank => !showPromoDialog;
    public override bool ShowOnMainScreen => showPromoDialog;
    public override Type ProgressType => typeof(BankOfferPromoProgress);

    /// <summary>What the player gets for a purchase now.</summary>
    public virtual IEnumerable<ItemStackPromo> Items => items;

    public virtual bool CanBuyRepeatedly => canBuyRepeatedly;
    public virtual TransactionSource TransactionSource => TransactionSource.BankOfferPurchase;

    public override Requirement? GetRequirement(ScheduleId id)
    {
        var missing = base.GetRequirement(id) + Requirement.Level(level, levelCompareType);
        foreach (var promo in promoRequirements)
            missing += Requirement.PromoState(promo);
        foreach (var currency in currencyRequirements)
            missing += currency.GetRequirement();
        if (!noBuyTime.IsZero)
            missing += Requirement.TimeAfterBuy(bankType, noBuyTime);
        return missing + payingRequirement.GetRequirement();
    }

    public override bool Purchase() => Award(Items.Select(part => part.item), TransactionSource);

    /// <summary>Returns only the configured contents, which are the same for all players. <see cref="Items"/> can differ from them.</summary>
    public override IEnumerable<ItemStack> EnumerateAwards() => items.Select(part => part.item);

    public override IEnumerable<AssetReference> EnumerateAllAssets() => base.EnumerateAllAssets().Append(poster);
}
