using Corvane.Modules;

namespace Corvane;

// Finds the factories whose products a new order can ask for. Client and server must draw the same random numbers, so their order must stay the same.
public partial class BuildFactoryGenerator
{
    /// <summary>The maximum number of orders on the board for products of unbuilt factories.</summary>
    public LevelDependency maxNotProducibleOrders;

    /// <summary>The maximum number of orders on the board for one factory's product. Below 1, chance decides whether one is allowed.</summary>
    /// <remarks>The index is the number of levels that the player has gained since the factory became available.</remarks>
    public float[] differenceMaxCount = [];

    public static List<ProductionBuildingData> GetUnbuiltFactories() =>
        [.. ItemsMap.Instance.AvailableProductionBuildings(Inventory.InstanceReadonly.level)
            .Where(building => building.recipes is FactoryRecipesData && !PlayerMap.InstanceReadonly.HaveEntity(building.itemId))];

    /// <summary>Returns the factories whose products a new order can ask for, or null if the board already has enough such orders.</summary>
    public List<PoolData>? GenerateItemsPool(Orderboard board, List<ProductionBuildingData> factories)
    {
        var allowed = DrawAllowed(factories);
        // Orders for the other factories don't count for the board's maximum.
        int orders = allowed.Sum(entry => CountOrders(entry.Factory));
        if (orders >= (int)maxNotProducibleOrders)
            return null;
        return [.. allowed.Where(entry => CountOrders(entry.Factory) < entry.MaxOrders).Select(entry => entry.Factory)];

        int CountOrders(PoolData factory) => board.CountOrdersWithItem(factory.firstProducibleItem);
    }

    /// <summary>Returns the factories that may have orders now, each with the maximum number of orders for its product.</summary>
    List<(PoolData Factory, float MaxOrders)> DrawAllowed(List<ProductionBuildingData> factories)
    {
        var allowed = new List<(PoolData, float)>();
        foreach (var factory in factories)
        {
            int levelDifference = Inventory.InstanceReadonly.level - factory.Level;
            float maxOrders = DrawMaxOrders(levelDifference);
            if (maxOrders > 0 && factory.recipes!.elements[0].rewards.FirstStack().item is { } product)
                allowed.Add((new(factory, product, levelDifference), maxOrders));
        }
        return allowed;
    }

    float DrawMaxOrders(int levelDifference)
    {
        float maximum = GetSetting(differenceMaxCount, levelDifference);
        if (maximum >= 1)
            return maximum;
        // With 0.15, for example, one order is allowed if the random number is between 0 and 15. So even with 0, it sometimes is.
        bool isAllowed = RNG.Instance.Range(0, 100) <= (int)(maximum * 100);
        return isAllowed ? 1 : 0;
    }
}
