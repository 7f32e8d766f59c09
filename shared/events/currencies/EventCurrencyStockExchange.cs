namespace Corvane;

/// <summary>The price, limit and refill time of an event's currency, and the amount with which players start.</summary>
public class EventCurrencyStockExchange : ItemStockExchange
{
    /// <summary>Whether players start the event with the maximum amount of the currency.</summary>
    public bool fillLimitOnStart;

    /// <summary>The amount of the currency with which players start the event. Ignored if <see cref="fillLimitOnStart"/> is set.</summary>
    public int fillAmountOnStart;

    public int GetCurrencyAmountOnStart => fillLimitOnStart ? limit : fillAmountOnStart;
}
