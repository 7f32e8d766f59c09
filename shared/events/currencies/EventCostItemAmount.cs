using Corvane.Modules;

namespace Corvane;

/// <summary>The player's amount of one event currency, such as the lives of a mini-game.</summary>
public sealed class EventCostItemAmount : AccumulatableAmount, ICollectionKey<EventCostItem>
{
    public EventCostItem? item { get; internal set; }

    public EventCostItemAmount()
    {
    }

    public EventCostItemAmount(EventCostItem item)
    {
        this.item = item;
        Init();
    }

    public override IStockExchangeInfo? ExchangeInfo => GetExchangeInfo(item);

    public override ItemStack ItemStackWithAmount(int amount) => ItemStack.EventCostItem(item!, amount);

    public void SetKey(EventCostItem? key) => item = key ?? item;

    public override void Award(int amount, TransactionInfo? info)
    {
        StoreInWallet();
        base.Award(amount, info);
    }

    public override void Spend(int amount)
    {
        StoreInWallet();
        base.Spend(amount);
    }

    public override void ResetTo(int amount)
    {
        StoreInWallet();
        base.ResetTo(amount);
    }

    // If the wallet has no entry for a currency, it returns a new instance without storing it.
    void StoreInWallet()
    {
        var amounts = Inventory.Instance.eventCostItems;
        if (!amounts.ContainsKey(item!))
            amounts[item!] = this;
    }

    /// <summary>Returns the price, limit and refill time of a currency in the first running event that uses it, or null if no event does.</summary>
    public static IStockExchangeInfo? GetExchangeInfo(EventCostItem? item)
    {
        if (item == null)
            return null;
        foreach (var (promo, _) in Promotions.InstanceReadonly.progress)
            if (promo is IEventWithCost cost && cost.EventCurrencyCost.itemId == item.itemId)
                return cost.Exchange(item);
        return null;
    }

    public static int GetLimit(EventCostItem item) => GetExchangeInfo(item)?.Limit ?? int.MaxValue;

    /// <summary>Returns when the player automatically gets the next unit of a currency, or <see cref="Timestamp.Maximum"/> if it isn't refilling.</summary>
    public static Timestamp GetRefillTime(EventCostItem? item) =>
        Inventory.InstanceReadonly.eventCostItems[item] is { Accumulatable: true, IsFilled: false } amount
            ? amount.Updated + amount.GetAccumulationDuration()
            : Timestamp.Maximum;

    public sealed class Collection : ItemCollection<EventCostItem, EventCostItemAmount>
    {
        public override EventCostItemAmount DefaultValue(EventCostItem key) => new(key);
    }
}
