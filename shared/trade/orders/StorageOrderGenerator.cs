using Corvane.Modules;

namespace Corvane;

/// <summary>Generates orders of crops, depending on how full the barn is. Each subclass is for another situation.</summary>
public abstract class StorageOrderGenerator : OrderBoardGenerator
{
    /// <summary>The maximum number of orders of this type on the board at the same time.</summary>
    public int MaxOrders;

    /// <summary>The maximum number of orders of this type that the board gets on one day.</summary>
    public int MaxDailyOrdersCreated;

    /// <summary>When the player has completed this number of orders of this type on one day, the board gets no more.</summary>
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
        int nextLimit = storage.Clamp(level + 1).storageLimit;
        bool isWrongSituation = CheckStorageLimits(limit, nextLimit - limit);
        if (isWrongSituation)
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

    /// <summary>Returns whether the barn is too full or too empty for this type of order.</summary>
    /// <param name="actualStorageLimit">The capacity of the barn at its level, without the player's perks.</param>
    /// <param name="deltaLimit">The capacity that the next upgrade adds. 0 at the highest level.</param>
    protected virtual bool CheckStorageLimits(int actualStorageLimit, int deltaLimit) => false;
}
