namespace Corvane;

/// <summary>The base class of offers that players buy for real money.</summary>
public abstract class PurchasePromoData : PromoData, IPurchasable
{
    /// <summary>The bank to which the offer belongs: the one for diamonds or the one for coins. Not all offers are shown there.</summary>
    public BankType bankType;

    public AssetReferenceTexture image = new();

    /// <summary>The time from the start of the offer to its end.</summary>
    public Duration duration;

    /// <summary>The product's id in the platform's store.</summary>
    public string productId = "";

    public float costInUSD;

    public string platformPurchaseId => productId;
    public virtual bool isConsumable => true;
    public virtual int limit => 0;
    public float paymentCostUsd => costInUSD;

    public abstract bool Purchase();

    /// <summary>Returns the items and currencies that the player gets for the purchase.</summary>
    public abstract IEnumerable<ItemStack> EnumerateAwards();

    public override IEnumerable<AssetReference> EnumerateAllAssets() => base.EnumerateAllAssets().Append(image);

    public override void Init()
    {
        base.Init();
        if (otherSettings.promoType == AnalyticsPromoType.Undefined)
            otherSettings.promoType = AnalyticsPromoType.Cash;
        SharedUtils.MakeIAPValid(ref productId);
    }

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
        SharedUtils.MakeIAPValid(ref baseProductId);
    }
}
