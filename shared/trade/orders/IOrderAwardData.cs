namespace Corvane;

/// <summary>Settings that determine an order's award from its items.</summary>
public interface IOrderAwardData
{
    LevelDependency ExpMultiplier { get; }
    LevelDependency MoneyMultiplier { get; }

    /// <summary>The value of one experience point in coins. Orders exchange a part of their award at this rate.</summary>
    float ExpToMoneyConversion { get; }

    /// <summary>The limit for the exchange between an award's coins and experience. At 0, nothing is exchanged; at 1, up to the whole value of the smaller part.</summary>
    float MaxExpMoneyConversionFactor { get; }
}
