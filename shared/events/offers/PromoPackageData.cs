namespace Corvane;

/// <summary>A part of an offer that is sold by itself.</summary>
public abstract class PromoPackageData : GameItem, IDiscountPurchasable
{
    /// <summary>The store's name of the product.</summary>
    public string productId = "";

    /// <summary>The product at its full price; empty when there is none.</summary>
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

/// <summary>An amount of a currency.</summary>
public class CurrencyPromoPackageData : PromoPackageData
{
    public CurrencyType currencyType;
    public int currencyAmount;

    /// <summary>As the client shows it.</summary>
    public float discount;

    public ItemStack AwardCurrency => ItemStack.Currency(currencyType, currencyAmount);

    public override bool Purchase() => OfferAwards.Give(itemId, [AwardCurrency], OfferAwards.ForCurrency(currencyType));
}

/// <summary>Any things.</summary>
public class PromoPackageAwardData : PromoPackageData
{
    public ItemStack[] awards = [];

    /// <summary>As the client shows it.</summary>
    public int discount;

    public PromoTicketType ticketType;

    public override bool Purchase() => OfferAwards.Give(itemId, awards, TransactionSource.MultiOfferPurchase);
}
