using Corvane.Modules;

namespace Corvane;

/// <summary>Generates orders for the product of a factory that the player could build but hasn't built.</summary>
/// <remarks>The complexity of an item is the effort of producing one unit.</remarks>
public class BuildFactoryGenerator : OrderBoardGenerator
{
    /// <summary>An unbuilt factory whose product a new order can ask for.</summary>
    /// <param name="factory">The factory.</param>
    /// <param name="firstProducibleItem">The product of its first recipe.</param>
    /// <param name="levelDifference">The number of levels that the player has gained since the factory became available.</param>
    public readonly record struct PoolData(BuildingData factory, ItemData firstProducibleItem, int levelDifference);

    /// <summary>The maximum number of orders on the board for products of unbuilt factories.</summary>
    public LevelDependency maxNotProducibleOrders;

    /// <summary>The maximum number of orders for one factory's product, indexed by <see cref="PoolData.levelDifference"/>.</summary>
    /// <remarks>A value below 1 is the probability that one order is allowed. The real probability is one percentage point higher, so 0 means 1%.</remarks>
    public float[] differenceMaxCount = [];

    /// <summary>The maximum amount of the factory's product in one order, indexed by <see cref="PoolData.levelDifference"/>.</summary>
    public float[] maxItemCountInOrder = [];

    public int maxItemsInOrder;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Factory;

    public override Order? TryGenerateOrder(Orderboard board)
    {
        var pool = GenerateItemsPool(board, GetUnbuiltFactories());
        return pool is { Count: > 0 } ? GenerateOrderWithItemFromPool(pool) : null;
    }

    public static List<ProductionBuildingData> GetUnbuiltFactories() =>
        [.. ItemsMap.Instance.AvailableProductionBuildings(Inventory.InstanceReadonly.level)
            .Where(building => building.recipes is FactoryRecipesData && !PlayerMap.InstanceReadonly.HaveEntity(building.itemId))];

    /// <summary>Returns the factories whose products a new order can ask for, or null if the board already has enough such orders.</summary>
    public List<PoolData>? GenerateItemsPool(Orderboard board, List<ProductionBuildingData> factories)
    {
        int level = Inventory.InstanceReadonly.level;
        var candidates = new List<(PoolData Factory, float MaxOrders)>();
        foreach (var factory in factories)
        {
            int levelDifference = level - factory.Level;
            // May draw a random number, so this must happen for every factory, even if the board turns out to have enough orders.
            float maxOrders = DrawMaxOrders(levelDifference);
            if (maxOrders != 0 && factory.recipes!.elements[0].rewards.FirstStack().item is { } product)
                candidates.Add((new(factory, product, levelDifference), maxOrders));
        }

        int ordersOnBoard = candidates.Sum(candidate => CountOrders(candidate.Factory));
        if (ordersOnBoard >= (int)maxNotProducibleOrders)
            return null;
        return [.. candidates.Where(candidate => CountOrders(candidate.Factory) < candidate.MaxOrders).Select(candidate => candidate.Factory)];

        int CountOrders(PoolData factory) => board.CountOrdersWithItem(factory.firstProducibleItem);
    }

    /// <summary>Generates an ordinary order and replaces its first item with the product of a random factory from the pool.</summary>
    /// <remarks>The product's amount is chosen so that the effort stays about the same, up to the limit in <see cref="maxItemCountInOrder"/>.</remarks>
    public Order GenerateOrderWithItemFromPool(List<PoolData> pool)
    {
        var wanted = pool[RNG.Instance.Range(0, pool.Count)];
        var required = OrderBoardConfig.Instance.defaultGenerator.GenerateRequired(hardcore: false);
        if (required.Length > maxItemsInOrder)
            required = required[..Math.Max(1, maxItemsInOrder)];

        var product = wanted.firstProducibleItem;
        var replacedEffort = required[0].amount * (Fix64)required[0].item!.complexity;
        int amountWithSameEffort = product.complexity > 0 ? (int)(replacedEffort / (Fix64)product.complexity) : 1;
        int maxAmount = (int)At(maxItemCountInOrder, wanted.levelDifference);
        int amount = Math.Max(1, Math.Min(amountWithSameEffort, maxAmount));
        // The other items may already include the factory's product.
        var otherItems = required[1..].Where(stack => stack.itemId != product.itemId);
        return MakeOrder([ItemStack.Item(product, amount), .. otherItems]);
    }

    /// <summary>Returns how many orders for a factory's product are allowed. If the settings contain a probability, draws whether one is.</summary>
    float DrawMaxOrders(int levelDifference)
    {
        float maximum = At(differenceMaxCount, levelDifference);
        if (maximum >= 1)
            return maximum;
        int percent = (int)(maximum * 100);
        return RNG.Instance.Range(0, 100) <= percent ? 1 : 0;
    }

    /// <summary>Returns the value for a level difference, or the last value if the array has none for it.</summary>
    static float At(float[] values, int difference) => difference >= 0 && difference < values.Length ? values[difference] : values.LastOrDefault();
}
