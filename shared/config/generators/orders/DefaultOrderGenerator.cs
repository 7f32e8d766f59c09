namespace Corvane;

/// <summary>Makes the ordinary orders.</summary>
public class DefaultOrderGenerator : OrderBoardGenerator, IOrderAwardData
{
    public class ItemSourceWeight : WeightedItem<ItemSource>;

    /// <summary>Orders with fewer items ask for one shared amount of each, larger ones for one unit of each.</summary>
    public int minSingleStackCount = 3;

    /// <summary>The lower end of the complexity that orders aim at, as a share of the cap.</summary>
    public float targetComplexityFactor = 0.3f;

    public LevelDependency maxStackCountByLevel;
    public ItemSourceWeight[] itemSourceWeights = [];

    /// <summary>Of a built factory; the two busiest and the two idlest have weights of their own.</summary>
    public int defaultFactoryWeight = 100;
    public int loadedFactoryWeight = 1;
    public int unloadedFactoryWeight = 300;

    /// <summary>Asked for when there is nothing else to ask for.</summary>
    public ItemData genericFallbackItem = null!;

    public LevelDependency expMultiplier;
    public LevelDependency moneyMultiplier;
    public float expToMoneyConversion = 1;
    public float maxExpMoneyConversionFactor = 0.3f;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Default;

    public LevelDependency ExpMultiplier => expMultiplier;
    public LevelDependency MoneyMultiplier => moneyMultiplier;
    public float ExpToMoneyConversion => expToMoneyConversion;
    public float MaxExpMoneyConversionFactor => maxExpMoneyConversionFactor;
}
