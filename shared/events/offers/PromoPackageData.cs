namespace Corvane;

/// <summary>A package that players can buy separately within a larger offer.</summary>
public abstract class PromoPackageData : GameItem, IDiscountPurchasable
{
    /// <summary>The product's id in the platform's store.</summary>
    public string productId = "";

    /// <summary>The store's id of a product whose price is shown as the old price, before the discount. Empty if no old price is shown.</summary>
    public string baseProductId = "";

    public float costInUSD;

    public string platformPurchaseId => productId;
    public bool isConsumable => true;
    public int limit => 0;
    public float paymentCostUsd => costInUSD;
    public string basePlatformPurchaseId => baseProductId;

    public abstract bool Purchase();

    public override void Init()
    {
        base.Init();
        SharedUtils.MakeIAPValid(ref productId);
        SharedUtils.MakeIAPValid(ref baseProductId);
    }
}

/// <summary>A package that contains an amount of one currency.</summary>
public class CurrencyPromoPackageData : PromoPackageData
{
    public CurrencyType currencyType;
    public int currencyAmount;

    /// <summary>The discount to display, in percent.</summary>
    public float discount;

    public ItemStack AwardCurrency => ItemStack.Currency(currencyType, currencyAmount);

    public override bool Purchase() => OfferAwards.Give(itemId, [AwardCurrency], OfferAwards.GetTransactionSource(currencyType));
}

/// <summary>A package that can contain several different items and currencies.</summary>
public class PromoPackageAwardData : PromoPackageData
{
    public ItemStack[] awards = [];

    /// <summary>The number on the package's badge, such as a discount in percent.</summary>
    public int discount;

    public PromoTicketType ticketType;

    public override bool Purchase() => OfferAwards.Give(itemId, awards, TransactionSource.MultiOfferPurchase);
}
