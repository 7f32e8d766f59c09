namespace Corvane;

// The settings for the awards of orders. Other generators use them, too.
public partial class DefaultOrderGenerator : IOrderAwardData
{
    public LevelDependency expMultiplier;
    public LevelDependency moneyMultiplier;

    /// <inheritdoc cref="IOrderAwardData.ExpToMoneyConversion"/>
    public float expToMoneyConversion = 1;

    /// <inheritdoc cref="IOrderAwardData.MaxExpMoneyConversionFactor"/>
    public float maxExpMoneyConversionFactor = 0.3f;

    // The interface needs properties, but content files can only set fields.

    public LevelDependency ExpMultiplier => expMultiplier;
    public LevelDependency MoneyMultiplier => moneyMultiplier;
    public float ExpToMoneyConversion => expToMoneyConversion;
    public float MaxExpMoneyConversionFactor => maxExpMoneyConversionFactor;
}
