using Corvane.Modules;

namespace Corvane;

/// <summary>Generates orders for the product of a factory that the player could build but hasn't built.</summary>
/// <remarks>The settings with a list contain a value for each <see cref="PoolData.levelDifference"/>. The last value also applies to all higher ones.</remarks>
public class BuildFactoryGenerator : OrderBoardGenerator
{
    /// <summary>An unbuilt factory whose product a new order can ask for.</summary>
    /// <param name="factory">The factory.</param>
    /// <param name="firstProducibleItem">The product of its first recipe.</param>
    /// <param name="levelDifference">The number of levels that the player has gained since the factory became available.</param>
    public readonly record struct PoolData(BuildingData factory, ItemData firstProducibleItem, int levelDifference);

    /// <summary>The maximum number of orders on the board for products of unbuilt factories.</summary>
    public LevelDependency maxNotProducibleOrders;

    /// <summary>The maximum number of orders on the board for one factory's product. With a value below 1, chance decides whether one is allowed.</summary>
    public float[] differenceMaxCount = [];

    /// <summary>The maximum amount of the factory's product in one order.</summary>
    public float[] maxItemCountInOrder = [];

    /// <summary>The maximum number of different items in one order.</summary>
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
        var pool = new List<PoolData>();
        int allOrders = 0;
        foreach (var factory in factories)
        {
            int levelDifference = Inventory.InstanceReadonly.level - factory.Level;
            float maxOrders = DrawMaxOrders(levelDifference);
            if (maxOrders == 0 || factory.recipes!.elements[0].rewards.FirstStack().item is not { } product)
                continue;
            // The orders for factories that were left out above don't count for the board's maximum.
            int orders = board.CountOrdersWithItem(product);
            allOrders += orders;
            if (orders < maxOrders)
                pool.Add(new(factory, product, levelDifference));
        }
        return allOrders < (int)maxNotProducibleOrders ? pool : null;
    }

    /// <summary>Generates an ordinary order and replaces its first item with the product of a random factory from the pool.</summary>
    public Order GenerateOrderWithItemFromPool(List<PoolData> pool)
    {
        var wanted = pool[RNG.Instance.Range(0, pool.Count)];
        var required = OrderBoardConfig.Instance.defaultGenerator.GenerateRequired(hardcore: false);
        if (required.Length > maxItemsInOrder)
            required = required[..Math.Max(1, maxItemsInOrder)];

        var product = ItemStack.Item(wanted.firstProducibleItem, GetAmount(wanted, replaced: required[0]));
        // The other items may already include the factory's product.
        var otherItems = required[1..].Where(stack => stack.itemId != product.itemId);
        return MakeOrder([product, .. otherItems]);
    }

    /// <summary>Returns the amount of a factory's product that takes about as much effort as the replaced items, up to the maximum in the settings.</summary>
    int GetAmount(PoolData wanted, ItemStack replaced)
    {
        // The complexity of an item is the effort of producing one unit.
        var effort = replaced.amount * (Fix64)replaced.item!.complexity;
        float complexity = wanted.firstProducibleItem.complexity;
        int amount = complexity > 0 ? (int)(effort / (Fix64)complexity) : 1;
        int maximum = (int)GetSetting(maxItemCountInOrder, wanted.levelDifference);
        return Math.Max(1, Math.Min(amount, maximum));
    }

    /// <summary>Returns how many orders may ask for a factory's product. May use a random number, so it must be called for every factory.</summary>
    float DrawMaxOrders(int levelDifference)
    {
        float maximum = GetSetting(differenceMaxCount, levelDifference);
        if (maximum >= 1)
            return maximum;
        // The setting is the highest of the numbers from 0 to 99 with which an order is allowed, divided by 100. So even 0 sometimes allows one.
        int highest = (int)(maximum * 100);
        return RNG.Instance.Range(0, 100) <= highest ? 1 : 0;
    }

    static float GetSetting(float[] values, int levelDifference) =>
        levelDifference >= 0 && levelDifference < values.Length ? values[levelDifference] : values.LastOrDefault();
}
