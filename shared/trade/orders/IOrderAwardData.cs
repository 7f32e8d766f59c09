namespace Corvane;

/// <summary>Settings that determine an order's award from its items.</summary>
public interface IOrderAwardData
{
    LevelDependency ExpMultiplier { get; }
    LevelDependency MoneyMultiplier { get; }

    /// <summary>The number of coins for one point of experience, when an award exchanges one for the other.</summary>
    float ExpToMoneyConversion { get; }

    /// <summary>The maximum share of an award that is exchanged between coins and experience, from 0 to 1. It refers to the smaller of the two.</summary>
    float MaxExpMoneyConversionFactor { get; }
}
