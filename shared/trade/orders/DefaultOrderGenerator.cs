using Corvane.Modules;

namespace Corvane;

/// <summary>Generates the ordinary orders. Other generators use its methods to choose items and amounts.</summary>
/// <remarks>
/// An order asks for the same amount of each of its items. The complexity of an item is the effort of producing one unit. That of an order is the sum
/// for all its units, and it must fit the player's level. This part of the class contains the settings and chooses the items.
/// </remarks>
public partial class DefaultOrderGenerator : OrderBoardGenerator, IOrderAwardData
{
    public class ItemSourceWeight : WeightedItem<ItemSource>;

    /// <summary>Ordinary orders with at least this many different items ask for only one unit of each. Hard orders can ask for more.</summary>
    public int minSingleStackCount = 3;

    /// <summary>The lower end of the range from which an order's complexity is drawn, as a share of the maximum at the player's level.</summary>
    public float targetComplexityFactor = 0.3f;

    /// <summary>The maximum number of different items in an order.</summary>
    public LevelDependency maxStackCountByLevel;

    /// <summary>How likely each kind of production is, such as fields or factories, when an item is chosen.</summary>
    public ItemSourceWeight[] itemSourceWeights = [];

    /// <summary>The weight of a factory when one is chosen at random. A factory is busy if orders and ships already ask for many of its products.</summary>
    public int defaultFactoryWeight = 100;

    /// <summary>The weight of the two busiest factories.</summary>
    public int loadedFactoryWeight = 1;

    /// <summary>The weight of the two least busy factories.</summary>
    public int unloadedFactoryWeight = 300;

    /// <summary>The item that an order asks for if no other item is available.</summary>
    public ItemData genericFallbackItem = null!;

    // The settings for the awards of orders. Other generators use them, too.

    public LevelDependency expMultiplier;
    public LevelDependency moneyMultiplier;

    /// <summary>The value of one experience point in coins. Orders exchange a random part of their award at this rate.</summary>
    public float expToMoneyConversion = 1;

    /// <summary>The limit for this exchange, as a share of the award's coins or experience, whichever is worth less.</summary>
    public float maxExpMoneyConversionFactor = 0.3f;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Default;

    public LevelDependency ExpMultiplier => expMultiplier;
    public LevelDependency MoneyMultiplier => moneyMultiplier;
    public float ExpToMoneyConversion => expToMoneyConversion;
    public float MaxExpMoneyConversionFactor => maxExpMoneyConversionFactor;

    public override Order TryGenerateOrder(Orderboard board) => MakeOrder(GenerateRequired(hardcore: false));

    /// <summary>Chooses different items, in random order.</summary>
    /// <param name="level">The player's level.</param>
    /// <param name="totalComplexity">The complexity of one unit of each chosen item, added up.</param>
    /// <param name="predefinedStackCount">The number of items to choose. 0 chooses a random number.</param>
    /// <param name="excludedItems">Items that must not be chosen.</param>
    /// <param name="hardcore">Whether to prefer items that are hard to produce.</param>
    public List<ItemData> GetItems(
        int level, out Fix64 totalComplexity, int predefinedStackCount = 0, IReadOnlyCollection<ItemData>? excludedItems = null, bool hardcore = false)
    {
        int count = predefinedStackCount != 0 ? predefinedStackCount : DrawItemCount(level);
        var items = new OrderItemChoice(this, level, excludedItems ?? [], hardcore).Draw(count);
        totalComplexity = items.Aggregate(Fix64.Zero, (sum, item) => sum + (Fix64)item.complexity);
        return items;
    }

    int DrawItemCount(int level)
    {
        int maxCount = Math.Max(1, IntMath.Truncate(maxStackCountByLevel.GetAtLevel(level)));
        return RNG.Instance.Range(1, maxCount + 1);
    }

    /// <summary>Returns the production buildings available at a player level. Buildings from which orders and ships need the fewest items come first.</summary>
    public static IEnumerable<ProductionBuildingData> GetProductionBuildings(int level)
    {
        var map = ItemsMap.Instance;
        // How many units of each building's products orders and ships ask for.
        var load = new OrderedDictionary<ProductionBuildingData, int>();
        foreach (var stack in Orderboard.InstanceReadonly.Required.Concat(Cargoport.InstanceReadonly.Required).Group())
            if (map.GetProductionBuilding(stack.itemId, out _) is { } building)
                load[building] = load.GetValueOrDefault(building) + stack.amount;
        foreach (var building in map.AvailableProductionBuildings(level))
            load.TryAdd(building, 0);
        return load.OrderBy(entry => entry.Value).Select(entry => entry.Key);
    }

    /// <summary>Returns the kind of building that produces an item, or null if no recipe does.</summary>
    public static ItemSource? GetSource(ItemData item) => ItemsMap.Instance.GetRecipes(item.itemId)?.ItemSource;
}
