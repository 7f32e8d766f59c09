using Corvane.Modules;

namespace Corvane;

/// <summary>Generates orders of crops, depending on how full the barn is.</summary>
public abstract class StorageOrderGenerator : OrderBoardGenerator
{
    /// <summary>The maximum number of orders of this type on the board at the same time.</summary>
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

    /// <summary>Returns the items of a new order. Null or empty if there is nothing to ask for.</summary>
    protected virtual ItemStack[]? GenerateRequired() => null;

    /// <summary>Returns true if the barn is too full or too empty for this type of order.</summary>
    /// <param name="actualStorageLimit">The capacity of the barn at its level, without the player's perks.</param>
    /// <param name="deltaLimit">The capacity that the next upgrade adds.</param>
    protected virtual bool CheckStorageLimits(int actualStorageLimit, int deltaLimit) => false;

    /// <summary>Returns the crops that the player can sow, sorted by the level at which they become available.</summary>
    protected static List<RecipeData> GetCrops() =>
        [.. GlobalConfigs.Instance.entities.field.recipes!.elements.Where(recipe => recipe.CanUse).OrderBy(recipe => recipe.level)];

    protected static IEnumerable<ItemData> ItemsOf(IEnumerable<RecipeData> recipes) =>
        recipes.SelectMany(recipe => recipe.rewards).Select(reward => reward.item).OfType<ItemData>();

    protected static int CountFields() => PlayerMap.InstanceReadonly.objects.CountOf(GlobalConfigs.Instance.entities.field.itemId);

    protected static int FreeRoom => Math.Max(0, Inventory.InstanceReadonly.storageLimit - Inventory.InstanceReadonly.storage);

    protected static ItemStack[] StacksOf(IEnumerable<ItemData> items, int amount) => [.. items.Select(item => ItemStack.Item(item, amount))];
}
