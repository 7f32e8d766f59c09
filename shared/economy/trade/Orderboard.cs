namespace Corvane.Modules;

/// <summary>The board on which the city's people ask for goods.</summary>
[InitModule]
[ModuleVersion(3)]
public sealed partial class Orderboard : Module<Orderboard>
{
    /// <summary>Orders made since the profile began, which number them.</summary>
    public int totalOrders { get; internal set; }

    /// <summary>Progress through the orders that every new player gets.</summary>
    public int firstOrders { get; internal set; }

    /// <summary>Orders given to welcome the player back after the last long absence.</summary>
    public int welcomeOrders { get; internal set; }

    /// <summary>Orders given to teach the player to throw one away.</summary>
    public int deletemeOrders { get; internal set; }

    /// <summary>The day to which the daily counters belong.</summary>
    public int day { get; internal set; }

    public int dailyOrders { get; internal set; }

    public int dailyCompleted { get; internal set; }

    public int dailyCompletedHardcore { get; internal set; }

    public OrderBoardGeneratorCollection<int> dailyOrdersByType { get; internal set; } = new();

    public OrderBoardGeneratorCollection<int> dailyCompletedByType { get; internal set; } = new();

    /// <summary>The places on the board; an empty one holds null.</summary>
    public Order?[] orders { get; internal set; } = [];

    /// <summary>The next order can't be handed in before this.</summary>
    public Timestamp collectTime { get; internal set; }

    public int completed { get; internal set; }

    public override void Deserialize(SerializeMode mode)
    {
        dailyOrdersByType ??= new();
        dailyCompletedByType ??= new();
        orders ??= [];
    }

    public sealed class OrderBoardGeneratorCollection<TValue> : EnumStringCollection<OrderBoardGeneratorType, TValue>;
}
