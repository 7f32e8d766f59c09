namespace Corvane;

/// <summary>How the goods of an order turn into its award.</summary>
public interface IOrderAwardData
{
    LevelDependency ExpMultiplier { get; }
    LevelDependency MoneyMultiplier { get; }

    /// <summary>Money for each point of experience, where an award trades one for the other.</summary>
    float ExpToMoneyConversion { get; }

    /// <summary>The largest share of the smaller part that may be traded.</summary>
    float MaxExpMoneyConversionFactor { get; }
}
