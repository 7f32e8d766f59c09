namespace Corvane;

/// <summary>Settings that determine an order's award from its items.</summary>
public interface IOrderAwardData
{
    LevelDependency ExpMultiplier { get; }
    LevelDependency MoneyMultiplier { get; }

    /// <summary>The number of coins for one point of experience, when an award exchanges one for the other.</summary>
    float ExpToMoneyConversion { get; }

    /// <summary>How much an award can exchange between coins and experience, as a share (0 to 1) of the one that is worth less.</summary>
    float MaxExpMoneyConversionFactor { get; }
}
