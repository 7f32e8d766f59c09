namespace Corvane;

/// <summary>An event's shop in one run of the event: the items for sale, and how often the player has bought each of them.</summary>
public interface IEventShopProgress
{
    IEnumerable<EventShopItemData> GetShopItems();
    EventShopItemData GetShopItem(int index);

    /// <summary>Counts a purchase. The caller checks the limit, takes the price and gives the item.</summary>
    void OnBuyItem(int index);

    /// <summary>Forgets all purchases, so that the player can buy each item up to its limit again. Only a cheat needs this.</summary>
    void ResetShopHistory();

    /// <summary>Returns the number of items that the player can afford and hasn't bought up to their limit.</summary>
    int GetAvailableShopItemsCount();
}

/// <summary>The player's progress in an event that has a shop. Requests and screens find the shop through this interface.</summary>
public interface IEventWithShopProgress : IEventPromoProgress, ITimedPromoProgress
{
    IEventShopProgress EventShop { get; }

    /// <summary>The reason for purchases in the shop, for analytics.</summary>
    TransactionInfo ShopTransactionInfo { get; }
}
