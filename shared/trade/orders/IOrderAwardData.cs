namespace Corvane;

/// <summary>Settings that determine an order's award from its items.</summary>
public interface IOrderAwardData
{
    LevelDependency ExpMultiplier { get; }
    LevelDependency MoneyMultiplier { get; }

    /// <summary>The value of one experience point in coins. Orders exchange a part of their award at this rate.</summary>
    float ExpToMoneyConversion { get; }

    /// <summary>The maximum share of an award's coins or experience that can be exchanged, from 0 to 1. Applies to the one that is worth less.</summary>
    float MaxExpMoneyConversionFactor { get; }
}
