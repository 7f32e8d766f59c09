namespace Corvane;

/// <summary>One thing that the platform's store sells.</summary>
public abstract class ItemPackageData : GameItem, IPurchasable
{
    /// <summary>The store's name of the product.</summary>
    public string productId = "";

    public float costInUSD;
    public ItemStackPromo item;
    public PromoTicketType ticketType;

    /// <summary>The number on the badge.</summary>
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

/// <summary>Lives and the like of an event.</summary>
public class CurrencyEventPackageData : ItemPackageData
{
    public override TransactionSource Source => TransactionSource.MiniGameCurrencyPurchase;
}
