using Corvane.Modules;

namespace Corvane;

/// <summary>Makes the ordinary orders, and serves other generators with its choice of items and amounts.</summary>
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

    public override Order TryGenerateOrder(Orderboard board) => MakeOrder(GenerateRequired(hardcore: false));

    /// <summary>The goods of an order for the current player.</summary>
    public ItemStack[] GenerateRequired(bool hardcore)
    {
        int level = Inventory.InstanceReadonly.level;
        var items = GetItems(level, out var totalComplexity, hardcore: hardcore);
        int amount = GetAmount(items, totalComplexity, level, hardcore);
        return [.. items.Select(item => ItemStack.Item(item, amount))];
    }

    /// <summary>Chooses different items, in the order in which they were drawn.</summary>
    /// <param name="level">The player's level.</param>
    /// <param name="totalComplexity">Of one unit of each.</param>
    /// <param name="predefinedStackCount">How many; 0 draws a number too.</param>
    /// <param name="excludedItems">Never chosen.</param>
    /// <param name="hardcore">Prefer what is hard to make.</param>
    public List<ItemData> GetItems(int level, out Fix64 totalComplexity, int predefinedStackCount = 0, IReadOnlyCollection<ItemData>? excludedItems = null, bool hardcore = false)
    {
        var choice = new OrderItemChoice(this, level, excludedItems ?? [], hardcore);
        int count = predefinedStackCount != 0 ? predefinedStackCount : RNG.Instance.Range(1, Math.Max(1, IntMath.Truncate(maxStackCountByLevel.GetAtLevel(level))) + 1);
        var items = choice.Draw(count);
        totalComplexity = items.Aggregate(Fix64.Zero, (sum, item) => sum + (Fix64)item.complexity);
        return items;
    }

    /// <summary>How much of each item, so that the order comes near a random target below the level's cap. May take items out of the list.</summary>
    public int GetAmount(List<ItemData> items, Fix64 totalComplexity, int level, bool hardcore)
    {
        float minFactor = 1, maxFactor = 1;
        var hard = OrderBoardConfig.Instance.hardcoreGenerator;
        for (int i = hardcore ? Orderboard.InstanceReadonly.dailyCompletedHardcore : 0; i > 0; i--)
        {
            minFactor *= hard.MinComplexityIncreasePercent;
            maxFactor *= hard.MaxComplexityIncreaseCoef;
        }
        var cap = (Fix64)OrderBoardConfig.Instance.GetMaxComplexity(level) * (Fix64)maxFactor;
        var share = Fix64.Min((Fix64)targetComplexityFactor * (Fix64)minFactor, Fix64.One);
        var target = RNG.Instance.Range(share * cap, cap);

        if (hardcore || items.Count < minSingleStackCount)
            return FindSharedAmount(totalComplexity, target, cap);
        DropItems(items, totalComplexity, target, cap);
        return 1;
    }

    /// <summary>The multiple of the total that comes nearest to the target below the cap.</summary>
    static int FindSharedAmount(Fix64 total, Fix64 target, Fix64 cap)
    {
        if (total <= Fix64.Zero)
            return 1; // Items that take no effort would never reach the target.
        int amount = 0;
        var best = Fix64.MaxValue;
        for (var complexity = total; complexity < cap; complexity = total * (amount + 1))
        {
            var distance = Fix64.Abs(target - complexity);
            if (distance > best)
                break;
            best = distance;
            amount++;
        }
        return Math.Max(1, amount);
    }

    /// <summary>While the order is too hard, takes out the item without which it comes nearest to the target.</summary>
    static void DropItems(List<ItemData> items, Fix64 total, Fix64 target, Fix64 cap)
    {
        while (total > cap && items.Count > 1)
        {
            var dropped = items.MinBy(item => Fix64.Abs(total - (Fix64)item.complexity - target))!;
            items.Remove(dropped);
            total -= (Fix64)dropped.complexity;
        }
    }

    /// <summary>The buildings of a player level, those first for whose goods orders and ships ask least.</summary>
    public static IEnumerable<ProductionBuildingData> GetProductionBuildings(int level)
    {
        var map = ItemsMap.Instance;
        var load = new OrderedDictionary<ProductionBuildingData, int>();
        foreach (var stack in Orderboard.InstanceReadonly.Required.Concat(Cargoport.InstanceReadonly.Required).Group())
            if (map.GetProductionBuilding(stack.itemId, out _) is { } building)
                load[building] = (load.TryGetValue(building, out int sum) ? sum : 0) + stack.amount;
        foreach (var building in map.AvailableProductionBuildings(level))
            load.TryAdd(building, 0);
        return load.OrderBy(entry => entry.Value).Select(entry => entry.Key);
    }

    /// <summary>Where an item is made; none when no recipe makes it.</summary>
    public static ItemSource? GetSource(ItemData item) => ItemsMap.Instance.GetRecipes(item.itemId)?.ItemSource;
}
