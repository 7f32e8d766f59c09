using Corvane.Modules;

namespace Corvane;

/// <summary>Orders for things that players have in the barn when they come back after a while.</summary>
public class WelcomeBackGenerator : OrderBoardGenerator
{
    public class WelcomeOrder
    {
        /// <summary>Share of the level's complexity cap for the whole order.</summary>
        public float complexityMultiplier;

        public int stacksCount;

        /// <summary>When above 0, the order asks only for what the player has a full stack of.</summary>
        public int stacksInStorage;

        /// <summary>When above 0, the part of a stack that the player must have; parts below 100 count as 100.</summary>
        public int percentInStorage;
    }

    public int numWelcomeOrders = 3;

    /// <summary>The first order after an absence, the second, and so on.</summary>
    public WelcomeOrder[] ordersConfig = [];

    /// <summary>Whole hours.</summary>
    public LevelDependency absenceTime;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Welcome;

    public override Order? TryGenerateOrder(Orderboard board)
    {
        if (board.welcomeOrders >= numWelcomeOrders || ordersConfig.At(board.welcomeOrders) is not { stacksCount: > 0 } config)
            return null;

        int level = Inventory.InstanceReadonly.level;
        var complexity = (Fix64)OrderBoardConfig.Instance.GetMaxComplexity(level) * (Fix64)config.complexityMultiplier / config.stacksCount;
        var chosen = GetAvailableItemsPool(complexity, config, level).GetRandomElements(config.stacksCount);
        IEnumerable<ItemData> items = chosen;
        if (chosen.Length < config.stacksCount)
            items = chosen.Concat(OrderBoardConfig.Instance.defaultGenerator.GetItems(level, out _, config.stacksCount - chosen.Length, chosen));
        return MakeOrder([.. items.Select(item => ItemStack.Item(item, AmountOf(item, complexity)))]);
    }

    /// <summary>Items of which the player has as much as the order wants.</summary>
    public static List<ItemData> GetAvailableItemsPool(Fix64 stackComplexity, WelcomeOrder config, int level)
    {
        var pool = new List<ItemData>();
        foreach (var item in ItemsMap.Instance.AvailableForOrder(level))
        {
            int stacks = CountOwned(item) / AmountOf(item, stackComplexity);
            if (stacks == 0 && config.stacksInStorage > 0)
                continue;
            if (config.percentInStorage > 0 && 100 * stacks < config.percentInStorage)
                continue;
            pool.Add(item);
        }
        return pool;
    }

    public override void OnOrderGenerated(Orderboard board) => board.welcomeOrders++;

    public override void OnTestGeneration(Orderboard board) => board.welcomeOrders = 0;

    static int AmountOf(ItemData item, Fix64 complexity) =>
        item.complexity > 0 ? Math.Max(1, (int)(complexity / (Fix64)item.complexity)) : 1;

    /// <summary>In the barn, or finished and not yet collected.</summary>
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
