using Corvane.Modules;

namespace Corvane;

/// <summary>Asks for the product of a factory that the player could build but hasn't.</summary>
public class BuildFactoryGenerator : OrderBoardGenerator
{
    /// <summary>A factory that may be advertised.</summary>
    public readonly record struct PoolData(BuildingData factory, ItemData firstProducibleItem, int levelDifference);

    /// <summary>No more of these orders once the board holds so many.</summary>
    public LevelDependency maxNotProducibleOrders;

    /// <summary>Orders for one factory's product, by how many levels ago it opened; below 1 it is a chance.</summary>
    public float[] differenceMaxCount = [];

    /// <summary>The largest amount asked for, by the same difference.</summary>
    public float[] maxItemCountInOrder = [];

    public int maxItemsInOrder;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Factory;

    public override Order? TryGenerateOrder(Orderboard board) =>
        GenerateItemsPool(board, GetUnbuiltFactories()) is { Count: > 0 } pool ? GenerateOrderWithItemFromPool(pool) : null;

    public static List<ProductionBuildingData> GetUnbuiltFactories() =>
        [.. ItemsMap.Instance.AvailableProductionBuildings(Inventory.InstanceReadonly.level)
            .Where(building => building.recipes is FactoryRecipesData && !PlayerMap.InstanceReadonly.HaveEntity(building.itemId))];

    /// <summary>None once the board asks for enough that nobody can make.</summary>
    public List<PoolData>? GenerateItemsPool(Orderboard board, List<ProductionBuildingData> factories)
    {
        int asked = 0;
        var pool = new List<PoolData>();
        foreach (var factory in factories)
        {
            int difference = Inventory.InstanceReadonly.level - factory.Level;
            float allowed = At(differenceMaxCount, difference);
            if (allowed < 1)
            {
                if ((int)(allowed * 100) < RNG.Instance.Range(0, 100))
                    continue;
                allowed = 1;
            }
            if (factory.recipes!.elements[0].rewards.FirstStack().item is not { } item)
                continue;
            int orders = board.CountOrdersWithItem(item);
            asked += orders;
            if (allowed > orders)
                pool.Add(new(factory, item, difference));
        }
        return asked < (int)maxNotProducibleOrders ? pool : null;
    }

    /// <summary>An ordinary order whose first stack becomes about as much of the new product.</summary>
    public Order GenerateOrderWithItemFromPool(List<PoolData> pool)
    {
        var wanted = pool[RNG.Instance.Range(0, pool.Count)];
        var required = OrderBoardConfig.Instance.defaultGenerator.GenerateRequired(hardcore: false);
        if (required.Length > maxItemsInOrder)
            required = required[..Math.Max(1, maxItemsInOrder)];

        var item = wanted.firstProducibleItem;
        var complexity = required[0].amount * (Fix64)required[0].item!.complexity;
        int limit = (int)At(maxItemCountInOrder, wanted.levelDifference);
        int amount = item.complexity > 0 ? (int)(complexity / (Fix64)item.complexity) : 1;
        // Another workshop may make it, too.
        return MakeOrder([ItemStack.Item(item, Math.Max(1, Math.Min(amount, limit))), .. required[1..].Where(stack => stack.itemId != item.itemId)]);
    }

    /// <summary>The last value serves all other differences.</summary>
    static float At(float[] values, int difference) => difference >= 0 && difference < values.Length ? values[difference] : values.LastOrDefault();
}
