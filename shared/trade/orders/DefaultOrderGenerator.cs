using Corvane.Modules;

namespace Corvane;

/// <summary>Generates the ordinary orders of the order board, such as one for three eggs and three loaves of bread.</summary>
/// <remarks>
/// <para>First, <see cref="GetItems"/> chooses the items, then <see cref="GetAmount"/> how many units of each the order asks for. Other generators use this
/// class, too.</para>
/// <para>The complexity of an item is the effort of producing one unit. That of an order is the sum for all its units. It must fit the player's level.</para>
/// </remarks>
public partial class DefaultOrderGenerator : OrderBoardGenerator
{
    public class ItemSourceWeight : WeightedItem<ItemSource>;

    /// <summary>The maximum number of different items in an order.</summary>
    public LevelDependency maxStackCountByLevel;

    /// <summary>How likely each kind of production is, such as fields or factories, when an item is chosen.</summary>
    public ItemSourceWeight[] itemSourceWeights = [];

    // How likely each factory is if the item should come from one. A factory is busy if orders and ships already ask for many of its products.
    // If the player has fewer than four factories, all have the default weight.

    /// <summary>The weight of all factories except the two busiest and the two least busy ones.</summary>
    public int defaultFactoryWeight = 100;

    /// <summary>The weight of the two busiest factories.</summary>
    public int loadedFactoryWeight = 1;

    /// <summary>The weight of the two least busy factories.</summary>
    public int unloadedFactoryWeight = 300;

    /// <summary>The item that an order asks for if no other item is available.</summary>
    public ItemData genericFallbackItem = null!;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Default;

    public override Order TryGenerateOrder(Orderboard board) => MakeOrder(GenerateRequired(hardcore: false));

    /// <summary>Chooses different items, in random order.</summary>
    /// <param name="level">The player's level.</param>
    /// <param name="totalComplexity">The complexity of one unit of each chosen item, added up, for <see cref="GetAmount"/>.</param>
    /// <param name="predefinedStackCount">The number of items to choose. 0 chooses a random number, up to <see cref="maxStackCountByLevel"/>.</param>
    /// <param name="excludedItems">Items that must not be chosen, for example because the order already contains them.</param>
    /// <param name="hardcore">Whether to prefer items that are hard to produce, for the <see cref="HardcoreOrderGenerator"/>.</param>
    public List<ItemData> GetItems(
        int level, out Fix64 totalComplexity, int predefinedStackCount = 0, IReadOnlyCollection<ItemData>? excludedItems = null, bool hardcore = false)
    {
        int count = predefinedStackCount != 0 ? predefinedStackCount : DrawItemCount(level);
        var candidates = new OrderCandidates(level, excludedItems ?? []);
        OrderItemChoice choice = hardcore ? new HardcoreItemChoice(this, level, candidates) : new DefaultItemChoice(this, level, candidates);
        var items = choice.Choose(count);
        totalComplexity = Fix64.Zero;
        foreach (var item in items)
            totalComplexity += (Fix64)item.complexity;
        return items;
    }

    int DrawItemCount(int level)
    {
        int maxCount = Math.Max(1, IntMath.Truncate(maxStackCountByLevel.GetAtLevel(level)));
        return RNG.Instance.Range(1, maxCount + 1);
    }
}
