namespace Corvane;

/// <summary>An offer that the platform's store sells.</summary>
public abstract class PurchasePromoData : PromoData, IPurchasable
{
    /// <summary>Where it is shown.</summary>
    public BankType bankType;

    public AssetReferenceTexture image = new();

    /// <summary>From its start.</summary>
    public Duration duration;

    /// <summary>The store's name of the product.</summary>
    public string productId = "";

    public float costInUSD;

    public string platformPurchaseId => productId;
    public virtual bool isConsumable => true;
    public virtual int limit => 0;
    public float paymentCostUsd => costInUSD;

    public abstract bool Purchase();

    /// <summary>What the player gets.</summary>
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

/// <summary>An offer that is sold below its price.</summary>
public abstract class DiscountPurchasePromoData : PurchasePromoData, IDiscountPurchasable
{
    /// <summary>The product at its full price; empty when there is none.</summary>
    public string baseProductId = "";

    public virtual string basePlatformPurchaseId => baseProductId;

    public override void Init()
    {
        base.Init();
        SharedUtils.MakeIAPValid(ref baseProductId);
    }
}
