namespace Corvane;

/// <summary>Settings that determine an order's award from its items.</summary>
public interface IOrderAwardData
{
    LevelDependency ExpMultiplier { get; }
    LevelDependency MoneyMultiplier { get; }

    /// <summary>The number of coins for one point of experience, when an award exchanges one for the other.</summary>
    float ExpToMoneyConversion { get; }

    /// <summary>The largest part of the award that can be changed from coins to experience or back, from 0 to 1. Applies to the smaller of the two.</summary>
    float MaxExpMoneyConversionFactor { get; }
}
