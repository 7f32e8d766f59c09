namespace Corvane;

/// <summary>How the currency of an event grows, what it costs, and how much of it there is at the start.</summary>
public class EventCurrencyStockExchange : ItemStockExchange
{
    /// <summary>Begins with as much as there can be.</summary>
    public bool fillLimitOnStart;

    /// <summary>Otherwise begins with this.</summary>
    public int fillAmountOnStart;

    public int GetCurrencyAmountOnStart => fillLimitOnStart ? limit : fillAmountOnStart;
}
