namespace Corvane;

/// <summary>An offer of a skin, which changes the look of a building in the town, and an amount of a currency. Players buy both for real money.</summary>
public class CitySlotSkinPromoData : PurchasePromoData
{
    /// <summary>The text beside the picture of the skin, such as "Snow on the order board, in any weather."</summary>
    public Lkey awardDescription = new();

    /// <summary>The currency that the player gets in addition to the skin.</summary>
    public CurrencyType currencyType;
    public int currencyAmount;

    /// <summary>The skin for sale. Each offer needs one: without it, a purchase fails.</summary>
    public CitySlotSkinData? skin;

    /// <summary>An additional icon beside the amount of the currency. Hidden if it isn't set.</summary>
    public Icon specialAwardIcon = new();

    /// <summary>The scenario that introduces a new offer. Skipped if the player first sees the offer through the main screen's button.</summary>
    public ScenarioData? beginScenario;

    /// <summary>The scenario that is played after the purchase.</summary>
    public ScenarioData? finishScenario;

    /// <summary>The offer's badge, such as "New" or "20% off".</summary>
    public PromoTicketType ticketType;

    /// <summary>The number on the badge, if it has one.</summary>
    public int ticketDiscount;

    public ItemStack AwardSkin => ItemStack.CitySlotSkin(skin!, 1);
    public ItemStack AwardCurrency => ItemStack.Currency(currencyType, currencyAmount);

    public override Type ProgressType => typeof(CitySlotSkinOfferPromoProgress);
    public virtual TransactionSource TransactionSource => TransactionSource.CitySlotSkinOfferPurchase;

    public override IEnumerable<ItemStack> EnumerateAwards() => [AwardSkin, AwardCurrency];

    public override bool Purchase() => Award(EnumerateAwards(), TransactionSource);
}

/// <summary>The player's progress in an offer of a skin. The offer ends when the player buys it or when its time is up.</summary>
public class CitySlotSkinOfferPromoProgress : PurchasePromoProgress<CitySlotSkinPromoData>;
