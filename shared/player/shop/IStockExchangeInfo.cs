namespace Corvane;

/// <summary>How an amount of the wallet grows by itself and what it costs in cash.</summary>
public interface IStockExchangeInfo
{
    /// <summary>The time in which one unit grows; zero when nothing grows.</summary>
    Duration Accumulation { get; }

    /// <summary>The amount up to which it grows.</summary>
    int Limit { get; }

    /// <summary>Purchases are counted by day.</summary>
    bool NeedDaily { get; }

    int GetCashCost(int amount);
}

public interface IStockExchange<in T>
{
    /// <summary>None when this configuration doesn't price it.</summary>
    IStockExchangeInfo? Exchange(T currency);
}

/// <summary>A configuration item that prices currencies of the wallet.</summary>
public interface IStockExchangeCurrency : IStockExchange<CurrencyType>;
