namespace Corvane;

/// <summary>Settings that determine an order's award from its items.</summary>
public interface IOrderAwardData
{
    LevelDependency ExpMultiplier { get; }
    LevelDependency MoneyMultiplier { get; }

    /// <summary>The number of coins for one point of experience, when an award exchanges one for the other.</summary>
    float ExpToMoneyConversion { get; }

    /// <summary>The maximum share of the smaller part that may be exchanged.</summary>
    float MaxExpMoneyConversionFactor { get; }
}
