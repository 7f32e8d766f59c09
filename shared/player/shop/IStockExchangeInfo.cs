namespace Corvane;

/// <summary>The price of a currency in diamonds, and how its amount grows automatically.</summary>
public interface IStockExchangeInfo
{
    /// <summary>The time in which the player's amount of the currency grows by one unit, or zero if it doesn't grow automatically.</summary>
    Duration Accumulation { get; }

    /// <summary>The amount of the currency at which its automatic growth stops.</summary>
    int Limit { get; }

    /// <summary>Whether the wallet counts the purchases of each day, because the price depends on them.</summary>
    bool NeedDaily { get; }

    int GetCashCost(int amount);
}

public interface IStockExchange<in T>
{
    /// <summary>Returns the price of the currency and how its amount grows automatically, or null if this record doesn't define them.</summary>
    IStockExchangeInfo? Exchange(T currency);
}

/// <summary>A record that defines the prices of currencies in the wallet.</summary>
public interface IStockExchangeCurrency : IStockExchange<CurrencyType>;
