using Corvane.Modules;

namespace Corvane;

/// <summary>Generates the ordinary orders. Other generators use its methods to choose items and amounts.</summary>
/// <remarks>
/// An order asks for the same amount of each of its items. The complexity of an item is the effort of producing one unit. That of an order is the sum
/// for all its units, and it must fit the player's level.
/// </remarks>
public partial class DefaultOrderGenerator : OrderBoardGenerator
{
    public class ItemSourceWeight : WeightedItem<ItemSource>;

    /// <summary>The maximum number of different items in an order.</summary>
    public LevelDependency maxStackCountByLevel;

    /// <summary>How likely each kind of production is, such as fields or factories, when an item is chosen.</summary>
    public ItemSourceWeight[] itemSourceWeights = [];

    // How likely each factory is after that. A factory is busy if orders and ships already ask for many of its products.

    /// <summary>The weight of a factory that is neither among the busiest nor among the least busy ones.</summary>
    public int defaultFactoryWeight = 100;

    /// <summary>The weight of the busiest factories. <see cref="DefaultItemChoice"/> decides how many these are.</summary>
    public int loadedFactoryWeight = 1;

    /// <summary>The weight of the least busy factories.</summary>
    public int unloadedFactoryWeight = 300;

    /// <summary>The item that an order asks for if no other item is available.</summary>
    public ItemData genericFallbackItem = null!;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Default;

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
        var candidates = new OrderCandidates(level, excludedItems ?? []);
        OrderItemChoice choice = hardcore ? new HardcoreItemChoice(this, level, candidates) : new DefaultItemChoice(this, level, candidates);
        var items = choice.Choose(count);
        totalComplexity = items.Aggregate(Fix64.Zero, (sum, item) => sum + (Fix64)item.complexity);
        return items;
    }

    int DrawItemCount(int level)
    {
        int maxCount = Math.Max(1, IntMath.Truncate(maxStackCountByLevel.GetAtLevel(level)));
        return RNG.Instance.Range(1, maxCount + 1);
    }

    /// <summary>Returns the production buildings available at a player level, the least busy ones first.</summary>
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
