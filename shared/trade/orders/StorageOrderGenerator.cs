using Corvane.Modules;

namespace Corvane;

/// <summary>Orders of field crops that depend on how full the barn is.</summary>
public abstract class StorageOrderGenerator : OrderBoardGenerator
{
    /// <summary>On the board at once.</summary>
    public int MaxOrders;
    public int MaxDailyOrdersCreated;
    public int MaxDailyOrdersCompleted;

    public override Order? TryGenerateOrder(Orderboard board)
    {
        if (board.orders.Count(order => order?.type == Type) >= MaxOrders
            || board.dailyOrdersByType[Type] >= MaxDailyOrdersCreated
            || board.dailyCompletedByType[Type] >= MaxDailyOrdersCompleted)
            return null;

        var storage = GlobalConfigs.Instance.storage;
        int level = Inventory.InstanceReadonly.storageLevel;
        int limit = storage.Clamp(level).storageLimit;
        int next = storage.Clamp(level + 1).storageLimit;
        if (CheckStorageLimits(limit, next - limit))
            return null;
        return GenerateRequired() is { Length: > 0 } required ? MakeOrder(required) : null;
    }

    public override void OnOrderGenerated(Orderboard board) => board.dailyOrdersByType[Type]++;

    public override void OnTestGeneration(Orderboard board)
    {
        board.dailyOrdersByType[Type] = 0;
        board.dailyCompletedByType[Type] = 0;
    }

    /// <summary>None when there is nothing to ask for.</summary>
    protected virtual ItemStack[]? GenerateRequired() => null;

    /// <summary>The barn is in the wrong state for such an order.</summary>
    /// <param name="actualStorageLimit">What the barn holds at its level, without the player's perks.</param>
    /// <param name="deltaLimit">What the next upgrade adds.</param>
    protected virtual bool CheckStorageLimits(int actualStorageLimit, int deltaLimit) => false;

    /// <summary>Crops that the player can sow, first those that open first.</summary>
    protected static List<RecipeData> GetCrops() =>
        [.. GlobalConfigs.Instance.entities.field.recipes!.elements.Where(recipe => recipe.CanUse).OrderBy(recipe => recipe.level)];

    protected static IEnumerable<ItemData> ItemsOf(IEnumerable<RecipeData> recipes) =>
        recipes.SelectMany(recipe => recipe.rewards).Select(reward => reward.item).OfType<ItemData>();

    protected static int CountFields() => PlayerMap.InstanceReadonly.objects.CountOf(GlobalConfigs.Instance.entities.field.itemId);

    protected static int FreeRoom => Math.Max(0, Inventory.InstanceReadonly.storageLimit - Inventory.InstanceReadonly.storage);

    protected static ItemStack[] StacksOf(IEnumerable<ItemData> items, int amount) => [.. items.Select(item => ItemStack.Item(item, amount))];
}
