using Corvane.Modules;

namespace Corvane;

/// <summary>Generates the ordinary orders. Other generators use its methods to choose items and amounts.</summary>
/// <remarks>
/// The complexity of an item is the effort of producing one unit. That of an order is the sum for all its units, and it must fit the player's level:
/// the other part of this class calculates the amounts accordingly.
/// </remarks>
public partial class DefaultOrderGenerator : OrderBoardGenerator, IOrderAwardData
{
    public class ItemSourceWeight : WeightedItem<ItemSource>;

    /// <summary>The number of different items from which an ordinary order asks for only one unit of each. Hard orders can ask for more.</summary>
    public int minSingleStackCount = 3;

    /// <summary>The lower end of the range for an order's complexity, as a share of the maximum.</summary>
    public float targetComplexityFactor = 0.3f;

    public LevelDependency maxStackCountByLevel;
    public ItemSourceWeight[] itemSourceWeights = [];

    /// <summary>The weight of a factory when one is chosen at random. A factory is busy if orders and ships already ask for many of its products.</summary>
    public int defaultFactoryWeight = 100;

    /// <summary>The weight of the two busiest factories.</summary>
    public int loadedFactoryWeight = 1;

    /// <summary>The weight of the two least busy factories.</summary>
    public int unloadedFactoryWeight = 300;

    /// <summary>The item that an order asks for if no other item is available.</summary>
    public ItemData genericFallbackItem = null!;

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

    /// <summary>Returns the items and amounts of a new order for the current player.</summary>
    /// <param name="hardcore">Whether to generate a harder order, for the <see cref="HardcoreOrderGenerator"/>.</param>
    public ItemStack[] GenerateRequired(bool hardcore)
    {
        int level = Inventory.InstanceReadonly.level;
        var items = GetItems(level, out var totalComplexity, hardcore: hardcore);
        // This must come before the items are used, because it removes some of them if one unit of each is already too much.
        int amount = GetAmount(items, totalComplexity, level, hardcore);
        return [.. items.Select(item => ItemStack.Item(item, amount))];
    }

    /// <summary>Chooses different items, in random order.</summary>
    /// <param name="level">The player's level.</param>
    /// <param name="totalComplexity">The complexity of one unit of each chosen item, added up.</param>
    /// <param name="predefinedStackCount">The number of items to choose. 0 chooses a random number.</param>
    /// <param name="excludedItems">Items that must not be chosen.</param>
    /// <param name="hardcore">Whether to prefer items that are hard to produce.</param>
    public List<ItemData> GetItems(
        int level, out Fix64 totalComplexity, int predefinedStackCount = 0, IReadOnlyCollection<ItemData>? excludedItems = null, bool hardcore = false)
    {
        var choice = new OrderItemChoice(this, level, excludedItems ?? [], hardcore);
        int count = predefinedStackCount != 0 ? predefinedStackCount : DrawItemCount(level);
        var items = choice.Draw(count);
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
        // How many units of each building's products are needed.
        var load = new OrderedDictionary<ProductionBuildingData, int>();
        foreach (var stack in Orderboard.InstanceReadonly.Required.Concat(Cargoport.InstanceReadonly.Required).Group())
            if (map.GetProductionBuilding(stack.itemId, out _) is { } building)
                load[building] = (load.TryGetValue(building, out int sum) ? sum : 0) + stack.amount;
        foreach (var building in map.AvailableProductionBuildings(level))
            load.TryAdd(building, 0);
        return load.OrderBy(entry => entry.Value).Select(entry => entry.Key);
    }

    /// <summary>Returns the kind of building that produces an item, or null if no recipe does.</summary>
    public static ItemSource? GetSource(ItemData item) => ItemsMap.Instance.GetRecipes(item.itemId)?.ItemSource;
}
