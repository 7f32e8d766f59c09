using Corvane.Modules;

namespace Corvane;

/// <summary>Generates orders for new players and for players who return after a long absence, preferably for items that they already have.</summary>
public class WelcomeBackGenerator : OrderBoardGenerator
{
    /// <summary>The settings of one order.</summary>
    public class WelcomeOrder
    {
        /// <summary>The complexity of the whole order, as a share of the maximum at the player's level.</summary>
        public float complexityMultiplier;

        /// <summary>The number of different items.</summary>
        public int stacksCount;

        /// <summary>If above 0, the generator prefers items of which the player already has as many as the order asks for.</summary>
        public int stacksInStorage;

        /// <summary>The minimum stock of an item, in percent of the amount in the order. 0 means no minimum.</summary>
        /// <remarks>Only whole multiples of the amount count: 50 has the same effect as 100, and 150 the same as 200.</remarks>
        public int percentInStorage;
    }

    public int numWelcomeOrders = 3;

    /// <summary>The settings of the first order after an absence, the second, and so on.</summary>
    public WelcomeOrder[] ordersConfig = [];

    /// <summary>The minimum absence in hours, depending on the player's level. After it, <see cref="Orderboard"/> allows new welcome-back orders.</summary>
    public LevelDependency absenceTime;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Welcome;

    public override Order? TryGenerateOrder(Orderboard board)
    {
        if (board.welcomeOrders >= numWelcomeOrders)
            return null;
        var config = ordersConfig.At(board.welcomeOrders);
        if (config is not { stacksCount: > 0 })
            return null;

        int level = Inventory.InstanceReadonly.level;
        var orderComplexity = (Fix64)OrderBoardConfig.Instance.GetMaxComplexity(level) * (Fix64)config.complexityMultiplier;
        var stackComplexity = orderComplexity / config.stacksCount;
        var chosen = GetAvailableItemsPool(stackComplexity, config, level).GetRandomElements(config.stacksCount);
        IEnumerable<ItemData> items = chosen;
        // If the player owns too few different items, the items of an ordinary order take the place of the missing ones.
        int missing = config.stacksCount - chosen.Length;
        if (missing > 0)
            items = chosen.Concat(OrderBoardConfig.Instance.defaultGenerator.GetItems(level, out _, predefinedStackCount: missing, excludedItems: chosen));
        return MakeOrder([.. items.Select(item => ItemStack.Item(item, AmountOf(item, stackComplexity)))]);
    }

    /// <summary>Returns the items to choose from. Depending on the settings, these are only items of which the player already has enough.</summary>
    public static List<ItemData> GetAvailableItemsPool(Fix64 stackComplexity, WelcomeOrder config, int level)
    {
        // How often the player's stock of an item must cover the amount in the order.
        int neededStacks = Math.Max((config.percentInStorage + 99) / 100, config.stacksInStorage > 0 ? 1 : 0);
        return [.. ItemsMap.Instance.AvailableForOrder(level).Where(item => CountOwned(item) / AmountOf(item, stackComplexity) >= neededStacks)];
    }

    public override void OnOrderGenerated(Orderboard board) => board.welcomeOrders++;

    /// <summary>Lets tests generate an order even if the player has already had all of them.</summary>
    public override void OnTestGeneration(Orderboard board) => board.welcomeOrders = 0;

    static int AmountOf(ItemData item, Fix64 stackComplexity) =>
        item.complexity > 0 ? Math.Max(1, (int)(stackComplexity / (Fix64)item.complexity)) : 1;

    /// <summary>Returns how many of an item the player has in the barn or could collect from buildings.</summary>
    static int CountOwned(ItemData item)
    {
        int count = Inventory.InstanceReadonly.Count(item.itemId);
        if (ItemsMap.Instance.GetRecipes(item.itemId) is not { } recipes)
            return count;
        foreach (var host in Recipes.InstanceReadonly.GetAllRecipeHosts(recipes))
            foreach (var stack in host?.AllReadyItems ?? [])
                if (stack.stackType == StackType.Item && stack.itemId == item.itemId)
                    count += stack.amount;
        return count;
    }
}
