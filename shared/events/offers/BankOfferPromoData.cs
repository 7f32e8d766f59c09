namespace Corvane;

/// <summary>An offer of currencies and goods, shown in the bank or on a screen of its own.</summary>
public class BankOfferPromoData : DiscountPurchasePromoData
{
    /// <summary>Whether the offer stays available after a purchase.</summary>
    public bool canBuyRepeatedly;

    /// <summary>Whether the offer has a screen of its own. Otherwise, it is shown in the bank.</summary>
    public bool showPromoDialog;

    /// <summary>Whether the offer's own screen opens automatically when the offer is new. <see cref="PromoData.forceShow"/> limits later openings.</summary>
    public bool autoShow;

    public PromoTicketType ticketType;

    /// <summary>The number on the offer's badge, such as a discount in percent.</summary>
    public int ticketParam;

    public List<ItemStackPromo> items = [];
    public Lkey itemsHeader = new();
    public Icon itemsIcon = new();

    /// <summary>The offer's picture in the bank.</summary>
    public AssetReferenceTexture poster = new();

    public int level;
    public CompareType levelCompareType = CompareType.GreaterOrEqual;
    public PayingRequirement payingRequirement;
    public PromoStateRequirement[] promoRequirements = [];

    /// <summary>The minimum time since the player last bought a regular package in the same bank (<see cref="PurchasePromoData.bankType"/>).</summary>
    public Duration noBuyTime;

    public PurchasePromoRequirements.CurrencyRequirement[] currencyRequirements = [];

    /// <summary>The player level at which the offer ends.</summary>
    /// <remarks>An offer that starts at or above this level ends when the player reaches the next level or buys something for real money.</remarks>
    public int levelNoMore;

    /// <summary>Whether players who have never paid keep the offer when they reach <see cref="levelNoMore"/>.</summary>
    public bool canHideByLevelOnlyForPaying = true;

    /// <summary>Other offers that end when this one is completed, but not when its time runs out. Those that haven't started yet count as ended.</summary>
    public PromoData[] abortPromos = [];

    public bool ShowOfferInBank => !showPromoDialog;
    public override bool ShowOnMainScreen => showPromoDialog;
    public override Type ProgressType => typeof(BankOfferPromoProgress);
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

    public override IEnumerable<ItemStack> EnumerateAwards() => items.Select(part => part.item);

    public override IEnumerable<AssetReference> EnumerateAllAssets() => base.EnumerateAllAssets().Append(poster);
}
