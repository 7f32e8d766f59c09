namespace Corvane;

/// <summary>Orders of field crops that depend on how full the barn is.</summary>
public abstract class StorageOrderGenerator : OrderBoardGenerator
{
    /// <summary>On the board at once.</summary>
    public int MaxOrders;
    public int MaxDailyOrdersCreated;
    public int MaxDailyOrdersCompleted;
}
