namespace Corvane;

/// <summary>The items that an event's shop sells in one run, and what the player has bought.</summary>
public interface IEventShopProgress
{
    IEnumerable<EventShopItemData> GetShopItems();
    EventShopItemData GetShopItem(int index);
    void OnBuyItem(int index);
    void ResetShopHistory();

    /// <summary>Returns the number of items that the player can afford and hasn't bought up to their limit.</summary>
    int GetAvailableShopItemsCount();
}

public interface IEventWithShopProgress : IEventPromoProgress, ITimedPromoProgress
{
    IEventShopProgress EventShop { get; }
    TransactionInfo ShopTransactionInfo { get; }
}
