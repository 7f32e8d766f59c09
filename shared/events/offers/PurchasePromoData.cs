namespace Corvane;

/// <summary>The base class of offers that players buy for real money. The record of an offer is itself the product that the store sells.</summary>
/// <remarks>When a payment has been checked, <see cref="Modules.Payments"/> calls <see cref="Purchase"/>, which gives the player the contents.</remarks>
public abstract class PurchasePromoData : PromoData, IPurchasable
{
    /// <summary>The bank to which the offer belongs: the one for diamonds or the one for coins. Not all offers are shown there.</summary>
    public BankType bankType;

    public AssetReferenceTexture image = new();

    /// <summary>The time from the start of the offer to its end. For some kinds of offers, zero means that they have no time limit.</summary>
    public Duration duration;

    /// <summary>The product's id in the platform's store.</summary>
    public string productId = "";

    public float costInUSD;

    public string platformPurchaseId => productId;

    /// <summary>Whether the store sells the offer to a player more than once. Most offers end after a purchase, but can return later.</summary>
    public virtual bool isConsumable => true;

    /// <summary>How many times a player can buy the offer. Ignored as long as <see cref="isConsumable"/> is true.</summary>
    public virtual int limit => 0;

    public float paymentCostUsd => costInUSD;

    /// <summary>Gives the contents of the offer to the current player.</summary>
    /// <returns>False if the player can't get them now. The payment then fails.</returns>
    public abstract bool Purchase();

    /// <summary>Returns the items and currencies that the player gets for the purchase.</summary>
    public abstract IEnumerable<ItemStack> EnumerateAwards();

    public override IEnumerable<AssetReference> EnumerateAllAssets() => base.EnumerateAllAssets().Append(image);

    public override void Init()
    {
        base.Init();
        if (otherSettings.promoType == AnalyticsPromoType.Undefined)
            otherSettings.promoType = AnalyticsPromoType.Cash;
        SharedUtils.MakeIAPValid(ref productId); // Removes spaces, which stores don't allow.
    }

    /// <summary>Gives the player what a purchase contains, even if the barn is full.</summary>
    /// <returns>Always true, as the result of <see cref="Purchase"/>.</returns>
    protected bool Award(IEnumerable<ItemStack> stacks, TransactionSource source) => OfferAwards.Give(itemId, stacks, source);
}

/// <summary>The base class of offers that cost less than usual.</summary>
public abstract class DiscountPurchasePromoData : PurchasePromoData, IDiscountPurchasable
{
    /// <summary>The store's id of a product whose price is shown as the old price, before the discount. Empty if no old price is shown.</summary>
    public string baseProductId = "";

    public virtual string basePlatformPurchaseId => baseProductId;

    public override void Init()
    {
        base.Init();
        SharedUtils.MakeIAPValid(ref baseProductId); // Removes spaces, as in productId.
    }
}
