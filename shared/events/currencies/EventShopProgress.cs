using Corvane.Modules;

namespace Corvane;

/// <summary>What an event's shop sells in one run, and what the player has bought there.</summary>
public interface IEventShopProgress
{
    IEnumerable<EventShopItemData> GetShopItems();
    EventShopItemData GetShopItem(int index);
    void OnBuyItem(int index);
    void ResetShopHistory();

    /// <summary>Items that the player can buy now.</summary>
    int GetAvailableShopItemsCount();
}

public interface IEventWithShopProgress : IEventPromoProgress, ITimedPromoProgress
{
    IEventShopProgress EventShop { get; }
    TransactionInfo ShopTransactionInfo { get; }
}

/// <inheritdoc cref="IEventShopProgress"/>
/// <typeparam name="T">The event.</typeparam>
[SharedSerializable]
public class EventShopProgress<T> : BaseProgressComponent<T>, IEventShopProgress where T : EventData, IEventWithShopData
{
    /// <summary>How often each item was bought.</summary>
    public ShopHistoryCollection shopHistory { get; internal set; } = new();

    /// <summary>The items that were chosen for this run.</summary>
    public ItemId[] shopCalculatedItems { get; internal set; } = [];

    public EventShopData.ShopItem[] shopItems { get; internal set; } = [];

    /// <param name="data">The event.</param>
    /// <param name="itemsHistory">When each item was last on sale.</param>
    public static EventShopProgress<T> Create(T data, IReadOnlyDictionary<ItemId, Timestamp>? itemsHistory)
    {
        var progress = new EventShopProgress<T> { eventData = data.itemId };
        progress.CalculateShopItems(itemsHistory ?? new Dictionary<ItemId, Timestamp>());
        return progress;
    }

    public virtual IEnumerable<EventShopItemData> GetShopItems() => shopItems.Select((_, index) => GetShopItem(index));

    public virtual EventShopItemData GetShopItem(int index) => new(index, shopHistory[index], shopItems[index], shopItems[index].cost);

    public virtual void OnBuyItem(int index) => shopHistory[index]++;

    public virtual void ResetShopHistory() => shopHistory.Clear();

    public virtual int GetAvailableShopItemsCount() =>
        GetShopItems().Count(offer => offer.boughtAmount < offer.item.buyLimit && Inventory.InstanceReadonly.Enough(offer.cost));

    /// <param name="force">Also currencies that are kept from run to run.</param>
    public void ResetShopCurrencies(bool force)
    {
        foreach (var currency in Data.ShopData.EnumerateCurrencies())
            if (force || currency.isResetOnStart)
                Inventory.Instance.SpendAll(currency.CurrencyStack, TransactionSource.MiniGameClearLife);
    }

    /// <summary>Leaves out what the content no longer has. To be called when the event's progress was read.</summary>
    internal void Repair()
    {
        shopHistory ??= new();
        shopItems ??= [];
        shopCalculatedItems ??= [];
        if (!Array.Exists(shopItems, IsGone))
            return;
        var kept = shopItems.Select((offer, index) => (offer, bought: shopHistory[index])).Where(entry => !IsGone(entry.offer)).ToArray();
        shopItems = [.. kept.Select(entry => entry.offer)];
        shopHistory.Clear();
        for (int i = 0; i < kept.Length; i++)
            shopHistory[i] = kept[i].bought;
    }

    static bool IsGone(EventShopData.ShopItem? offer) => offer == null || DroppedContent.IsIn([offer.item]) || DroppedContent.IsInCost(offer.cost);

    void CalculateShopItems(IReadOnlyDictionary<ItemId, Timestamp> itemsHistory)
    {
        var shop = Data.ShopData;
        EventShopData.ShopItem[] chosen = [.. shop.calculatedItems.SelectMany(group => group.items
            .OrderBy(offer => CountOwned(offer.item))
            .ThenBy(offer => itemsHistory.GetValueOrDefault(offer.item.itemId).value)
            .Take(group.shopItemsCount))];
        shopItems = [.. shop.items, .. chosen];
        shopCalculatedItems = [.. chosen.Select(offer => offer.item.itemId)];
    }

    /// <summary>Decorations count wherever they are.</summary>
    static int CountOwned(ItemStack stack) => Inventory.InstanceReadonly.Count(stack)
        + (stack.stackType == StackType.FarmDecor ? PlayerMap.InstanceReadonly.objects.CountOf(stack.itemId) : 0);
}
