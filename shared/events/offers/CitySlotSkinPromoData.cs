namespace Corvane;

/// <summary>An offer of a skin for a building in the town, together with an amount of a currency.</summary>
public class CitySlotSkinPromoData : PurchasePromoData
{
    public Lkey awardDescription = new();

    /// <summary>The currency that the player gets in addition to the skin.</summary>
    public CurrencyType currencyType;
    public int currencyAmount;

    public CitySlotSkinData? skin;
    public Icon specialAwardIcon = new();

    /// <summary>The scenario that introduces a new offer. Skipped if the player first sees the offer through the main screen's button.</summary>
    public ScenarioData? beginScenario;

    /// <summary>The scenario that is played after the purchase.</summary>
    public ScenarioData? finishScenario;

    public PromoTicketType ticketType;

    /// <inheritdoc cref="BankOfferPromoData.ticketParam"/>
    public int ticketDiscount;

    public ItemStack AwardSkin => ItemStack.CitySlotSkin(skin!, 1);
    public ItemStack AwardCurrency => ItemStack.Currency(currencyType, currencyAmount);

    public override Type ProgressType => typeof(CitySlotSkinOfferPromoProgress);
    public virtual TransactionSource TransactionSource => TransactionSource.CitySlotSkinOfferPurchase;

    public override IEnumerable<ItemStack> EnumerateAwards() => [AwardSkin, AwardCurrency];

    public override bool Purchase() => Award(EnumerateAwards(), TransactionSource);
}

public class CitySlotSkinOfferPromoProgress : PurchasePromoProgress<CitySlotSkinPromoData>;
