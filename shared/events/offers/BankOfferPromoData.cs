namespace Corvane;

/// <summary>Sells currencies and things together, in the bank beside its packages or by itself.</summary>
public class BankOfferPromoData : DiscountPurchasePromoData
{
    /// <summary>It stays when it is bought.</summary>
    public bool canBuyRepeatedly;

    /// <summary>Has a screen of its own instead of a place in the bank.</summary>
    public bool showPromoDialog;

    /// <summary>That screen may open by itself.</summary>
    public bool autoShow;

    public PromoTicketType ticketType;

    /// <summary>The number on the badge.</summary>
    public int ticketParam;

    public List<ItemStackPromo> items = [];
    public Lkey itemsHeader = new();
    public Icon itemsIcon = new();

    /// <summary>The picture in the bank.</summary>
    public AssetReferenceTexture poster = new();

    public int level;
    public CompareType levelCompareType = CompareType.GreaterOrEqual;
    public PayingRequirement payingRequirement;
    public PromoStateRequirement[] promoRequirements = [];

    /// <summary>Since the last package of the bank.</summary>
    public Duration noBuyTime;

    public PurchasePromoRequirements.CurrencyRequirement[] currencyRequirements = [];

    /// <summary>From this level on it ends with any payment, and when the player rises.</summary>
    public int levelNoMore;

    /// <summary>Only payers lose it when they rise.</summary>
    public bool canHideByLevelOnlyForPaying = true;

    /// <summary>These end when it is bought.</summary>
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
