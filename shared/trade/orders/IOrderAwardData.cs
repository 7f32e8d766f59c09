namespace Corvane;

/// <summary>Settings that determine an order's award from its items.</summary>
public interface IOrderAwardData
{
    LevelDependency ExpMultiplier { get; }
    LevelDependency MoneyMultiplier { get; }

    /// <summary>The value of one experience point in coins. Orders exchange a part of their award at this rate.</summary>
    float ExpToMoneyConversion { get; }

    /// <summary>The limit for the random exchange between an award's coins and experience, as a fraction (0 to 1) of whichever is worth less.</summary>
    float MaxExpMoneyConversionFactor { get; }
}
