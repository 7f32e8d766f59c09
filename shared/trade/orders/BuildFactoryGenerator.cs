using Corvane.Modules;

namespace Corvane;

/// <summary>Generates orders for the product of a factory that is available at the player's level but hasn't been built.</summary>
/// <remarks>
/// Some settings are lists, because they depend on the level difference: how many levels the player has gained since the factory became available.
/// The last value also applies to all higher differences. With [1, 1, 2], for example, the value is 2 for differences of 2 or more.
/// </remarks>
public partial class BuildFactoryGenerator : OrderBoardGenerator
{
    /// <summary>An unbuilt factory whose product a new order can ask for.</summary>
    /// <param name="factory">The factory.</param>
    /// <param name="firstProducibleItem">The product of its first recipe.</param>
    /// <param name="levelDifference">The number of levels that the player has gained since the factory became available.</param>
    public readonly record struct PoolData(BuildingData factory, ItemData firstProducibleItem, int levelDifference);

    /// <summary>For each level difference, the maximum amount of the factory's product in one order.</summary>
    public float[] maxItemCountInOrder = [];

    /// <summary>The maximum number of different items in one order.</summary>
    public int maxItemsInOrder;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Factory;

    public override Order? TryGenerateOrder(Orderboard board)
    {
        var pool = GenerateItemsPool(board, GetUnbuiltFactories());
        return pool is { Count: > 0 } ? GenerateOrderWithItemFromPool(pool) : null;
    }

    /// <summary>Generates an ordinary order and replaces its first item with the product of a random factory from the pool.</summary>
    public Order GenerateOrderWithItemFromPool(List<PoolData> pool)
    {
        var wanted = pool[RNG.Instance.Range(0, pool.Count)];
        var ordinary = OrderBoardConfig.Instance.defaultGenerator.GenerateRequired(hardcore: false);
        var product = ItemStack.Item(wanted.firstProducibleItem, GetAmount(wanted, replaced: ordinary[0]));
        // The other items may already include the factory's product.
        var otherItems = ordinary.Skip(1).Take(maxItemsInOrder - 1).Where(stack => stack.itemId != product.itemId);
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

    static float GetSetting(float[] values, int levelDifference) =>
        levelDifference >= 0 && levelDifference < values.Length ? values[levelDifference] : values.LastOrDefault();
}
