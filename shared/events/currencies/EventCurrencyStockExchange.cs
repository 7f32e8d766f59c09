namespace Corvane;

/// <summary>The price, limit and refill time of an event's currency, and the amount with which players start.</summary>
public class EventCurrencyStockExchange : ItemStockExchange
{
    /// <summary>Whether players start the event with the maximum amount.</summary>
    public bool fillLimitOnStart;

    /// <summary>The amount at the start of the event. Ignored if <see cref="fillLimitOnStart"/> is set.</summary>
    public int fillAmountOnStart;

    public int GetCurrencyAmountOnStart => fillLimitOnStart ? limit : fillAmountOnStart;
}
