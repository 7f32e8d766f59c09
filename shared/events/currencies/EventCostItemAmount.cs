using Corvane.Modules;

namespace Corvane;

/// <summary>The player's amount of one event currency, such as the shovels for a dig.</summary>
/// <remarks>
/// The wallet stores these amounts in <see cref="Inventory.eventCostItems"/>, but not their price, limit and refill time. Those come from the running event
/// that uses the currency. Without such an event, the currency isn't for sale, doesn't refill and has no limit.
/// </remarks>
public sealed class EventCostItemAmount : AccumulatableAmount, ICollectionKey<EventCostItem>
{
    /// <summary>The currency. Null only while a stored amount is being read, until its collection calls <see cref="SetKey"/>.</summary>
    public EventCostItem? item { get; internal set; }

    /// <summary>Creates an empty object, into which a stored amount is read.</summary>
    public EventCostItemAmount()
    {
    }

    /// <summary>Creates an amount of 0, without storing it in the wallet.</summary>
    public EventCostItemAmount(EventCostItem item)
    {
        this.item = item;
        Init();
    }

    public override IStockExchangeInfo? ExchangeInfo => GetExchangeInfo(item);

    public override ItemStack ItemStackWithAmount(int amount) => ItemStack.EventCostItem(item!, amount);

    /// <summary>Sets the currency. The collection calls this whenever it stores the amount. Null keeps the present currency.</summary>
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

    /// <summary>Adds the amount to the wallet before its first change, because reading a missing currency creates an amount without storing it.</summary>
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

    /// <summary>Returns the amount at which a currency stops refilling, or <see cref="int.MaxValue"/> if no running event uses it.</summary>
    public static int GetLimit(EventCostItem item) => GetExchangeInfo(item)?.Limit ?? int.MaxValue;

    /// <summary>Returns when the player automatically gets the next unit of a currency, or <see cref="Timestamp.Maximum"/> if it isn't refilling.</summary>
    public static Timestamp GetRefillTime(EventCostItem? item) =>
        Inventory.InstanceReadonly.eventCostItems[item] is { Accumulatable: true, IsFilled: false } amount
            ? amount.Updated + amount.GetAccumulationDuration()
            : Timestamp.Maximum;

    /// <summary>The amounts of all event currencies in the wallet. For a missing currency, the indexer creates an amount, but doesn't store it.</summary>
    public sealed class Collection : ItemCollection<EventCostItem, EventCostItemAmount>
    {
        public override EventCostItemAmount DefaultValue(EventCostItem key) => new(key);
    }
}
