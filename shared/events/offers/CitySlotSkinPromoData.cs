namespace Corvane;

/// <summary>An offer to buy a look for a place of the city.</summary>
public class CitySlotSkinPromoData : PurchasePromoData
{
    public Lkey awardDescription = new();

    /// <summary>Given along.</summary>
    public CurrencyType currencyType;
    public int currencyAmount;

    public CitySlotSkinData? skin;
    public Icon specialAwardIcon = new();

    /// <summary>Played when the offer begins.</summary>
    public ScenarioData? beginScenario;

    /// <summary>Played once it was bought.</summary>
    public ScenarioData? finishScenario;

    public PromoTicketType ticketType;

    /// <summary>The number on the badge.</summary>
    public int ticketDiscount;

    public ItemStack AwardSkin => ItemStack.CitySlotSkin(skin!, 1);
    public ItemStack AwardCurrency => ItemStack.Currency(currencyType, currencyAmount);

    public override Type ProgressType => typeof(CitySlotSkinOfferPromoProgress);
    public virtual TransactionSource TransactionSource => TransactionSource.CitySlotSkinOfferPurchase;

    public override IEnumerable<ItemStack> EnumerateAwards() => [AwardSkin, AwardCurrency];

    public override bool Purchase() => Award(EnumerateAwards(), TransactionSource);
}

/// <summary>Progress with such an offer.</summary>
public class CitySlotSkinOfferPromoProgress : PurchasePromoProgress<CitySlotSkinPromoData>;
