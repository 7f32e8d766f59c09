namespace Corvane;

/// <summary>Settings that determine an order's award from its items.</summary>
public interface IOrderAwardData
{
    LevelDependency ExpMultiplier { get; }
    LevelDependency MoneyMultiplier { get; }

    /// <summary>The number of coins for one point of experience, when an award exchanges one for the other.</summary>
    float ExpToMoneyConversion { get; }

    /// <summary>The largest exchange between coins and experience, as a share (from 0 to 1) of whichever is worth less.</summary>
    float MaxExpMoneyConversionFactor { get; }
}
