using Corvane.Modules;

namespace Corvane;

/// <summary>An event's shop in one run of the event: the items for sale, and how often the player has bought each of them.</summary>
/// <remarks>
/// The event's progress creates the shop when the run starts, and stores it. The request <see cref="Promotions.EventShopBuyItem"/> sells the items: it checks
/// the limit, takes the price, gives the item and then calls <see cref="OnBuyItem"/>.
/// </remarks>
/// <typeparam name="T">The class of the event's record.</typeparam>
[SharedSerializable]
public class EventShopProgress<T> : BaseProgressComponent<T>, IEventShopProgress where T : EventData, IEventWithShopData
{
    /// <summary>How often the player has bought each item, by its index in <see cref="shopItems"/>.</summary>
    public ShopHistoryCollection shopHistory { get; internal set; } = new();

    /// <summary>The items that were chosen for this run from the groups of <see cref="EventShopData.calculatedItems"/>.</summary>
    /// <remarks>The event's result stores them, too, so that the shop can offer other items in the next run.</remarks>
    public ItemId[] shopCalculatedItems { get; internal set; } = [];

    /// <summary>The items for sale. Their order must stay the same during the run, because <see cref="shopHistory"/> refers to their indices.</summary>
    public EventShopData.ShopItem[] shopItems { get; internal set; } = [];

    /// <param name="data">The event to which the shop belongs.</param>
    /// <param name="itemsHistory">The time at which each item was last for sale. The shop prefers items that weren't for sale recently.</param>
    public static EventShopProgress<T> Create(T data, IReadOnlyDictionary<ItemId, Timestamp>? itemsHistory)
    {
        var progress = new EventShopProgress<T> { eventData = data.itemId };
        progress.CalculateShopItems(itemsHistory ?? new Dictionary<ItemId, Timestamp>());
        return progress;
    }

    // The virtual methods allow events to have shops with other rules. At present, all shops follow these.

    public virtual IEnumerable<EventShopItemData> GetShopItems() => shopItems.Select((_, index) => GetShopItem(index));

    public virtual EventShopItemData GetShopItem(int index) => new(index, shopHistory[index], shopItems[index], shopItems[index].cost);

    public virtual void OnBuyItem(int index) => shopHistory[index]++;

    public virtual void ResetShopHistory() => shopHistory.Clear();

    public virtual int GetAvailableShopItemsCount() =>
        GetShopItems().Count(offer => offer.boughtAmount < offer.item.buyLimit && Inventory.InstanceReadonly.Enough(offer.cost));

    /// <summary>Removes the shop's currencies from the player's wallet.</summary>
    /// <param name="force">Whether to also remove the currencies that are normally kept between two runs.</param>
    public void ResetShopCurrencies(bool force)
    {
        foreach (var currency in Data.ShopData.EnumerateCurrencies())
            if (force || currency.isResetOnStart)
                Inventory.Instance.SpendAll(currency.CurrencyStack, TransactionSource.MiniGameClearLife);
    }

    /// <summary>Removes items that no longer exist in the configuration. Must be called after the event's progress was loaded.</summary>
    internal void Repair()
    {
        // Members that the stored profile lacks are null after reading.
        shopHistory ??= new();
        shopItems ??= [];
        shopCalculatedItems ??= [];
        if (!Array.Exists(shopItems, IsGone))
            return;

        // The items behind a removed one get new indices, so their purchases must move, too. The ids in shopCalculatedItems can stay, because later runs
        // only look for existing items there.
        var kept = shopItems.Select((offer, index) => (offer, bought: shopHistory[index])).Where(entry => !IsGone(entry.offer)).ToArray();
        shopItems = [.. kept.Select(entry => entry.offer)];
        shopHistory.Clear();
        for (int i = 0; i < kept.Length; i++)
            shopHistory[i] = kept[i].bought;
    }

    static bool IsGone(EventShopData.ShopItem? offer) => offer == null || DroppedContent.IsIn([offer.item]) || DroppedContent.IsInCost(offer.cost);

    /// <summary>Chooses the items for this run: those of which the player owns the fewest or, if they own equally many, those not sold for longest.</summary>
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

    /// <summary>Returns how many of an item the player owns, including decorations that stand on the farm.</summary>
    static int CountOwned(ItemStack stack) => Inventory.InstanceReadonly.Count(stack)
        + (stack.stackType == StackType.FarmDecor ? PlayerMap.InstanceReadonly.objects.CountOf(stack.itemId) : 0);
}
