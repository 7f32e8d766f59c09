namespace Corvane;

/// <summary>A product that players buy for real money and that contains a single item or currency.</summary>
public abstract class ItemPackageData : GameItem, IPurchasable
{
    /// <summary>The product's id in the platform's store.</summary>
    public string productId = "";

    public float costInUSD;
    public ItemStackPromo item;
    public PromoTicketType ticketType;

    /// <summary>The number on the product's badge, such as a discount in percent.</summary>
    public int ticketParam;

    public string platformPurchaseId => productId;
    public bool isConsumable => true;
    public int limit => 0;
    public float paymentCostUsd => costInUSD;
    public ItemStack AwardItem => item.item;

    public abstract TransactionSource Source { get; }

    public bool Purchase() => OfferAwards.Give(itemId, [AwardItem], Source);

    public override void Init()
    {
        base.Init();
        SharedUtils.MakeIAPValid(ref productId);
    }
}

/// <summary>A product that contains the currency of an event, such as lives.</summary>
public class CurrencyEventPackageData : ItemPackageData
{
    public override TransactionSource Source => TransactionSource.MiniGameCurrencyPurchase;
}
