using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The board on which the city's people ask for goods.</summary>
[InitModule]
[ModuleVersion(3)]
public sealed partial class Orderboard : Module<Orderboard>,
    IServerEventObserver<Inventory.LevelUpEvent>, IServerEventObserver<PlayerCity.UpgradeBuildingEvent>,
    IServerAsyncEventObserver<Status.NewSessionEvent>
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

    /// <summary>What everybody has said last with an order.</summary>
    public ItemCollection<CharacterData, int> messages { get; internal set; } = new();

    public bool hasReadyOrder => Array.Exists(orders, order => order is { IsCooldown: false, CanComplete: true });

    /// <summary>How long the player waits after handing in an order.</summary>
    public Duration cooldown => completed < 1 ? OrderBoardConfig.Instance.firstCooldown : OrderBoardConfig.Instance.collectCooldown;

    public bool CanRemove => Inventory.InstanceReadonly.level >= OrderBoardConfig.Instance.cancellableLevel;

    /// <summary>All that the board asks for, waiting places included.</summary>
    public IEnumerable<ItemStack> Required => orders.OfType<Order>().SelectMany(order => order.required);

    public int CountOrdersWithItem(ItemData item) =>
        orders.Count(order => order != null && order.required.Any(stack => stack.itemId == item.itemId));

    public override void Deserialize(SerializeMode mode)
    {
        dailyOrdersByType ??= new();
        dailyCompletedByType ??= new();
        orders ??= [];
        messages ??= new();
        for (int i = 0; i < orders.Length; i++)
            if (orders[i] is { } order && (DroppedContent.IsInCost(order.required) || DroppedContent.IsIn(order.award)))
                orders[i] = null;
        if (mode == SerializeMode.Server)
            Validate(onLoad: true);
    }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        if (v <= 2 && orders.Any(order => order?.type == OrderBoardGeneratorType.DeleteMe))
            deletemeOrders = 1;
    }

    /// <summary>A new level may bring another place.</summary>
    bool IServerEventObserver<Inventory.LevelUpEvent>.Event(Inventory.LevelUpEvent data)
    {
        Validate();
        return true;
    }

    /// <summary>A new home may bring somebody for an empty place.</summary>
    bool IServerEventObserver<PlayerCity.UpgradeBuildingEvent>.Event(PlayerCity.UpgradeBuildingEvent data)
    {
        if (!orders.Contains(null) || CityData.Instance.GetSlot(data.sceneId) is not CityBuildingInstanceData { characters.Length: > 0 })
            return false;
        Validate();
        return true;
    }

    /// <summary>After a long absence the welcoming orders come again.</summary>
    Task<bool> IServerAsyncEventObserver<Status.NewSessionEvent>.Event(Status.NewSessionEvent data)
    {
        var longAbsence = Duration.Hours((int)OrderBoardConfig.Instance.welcomeBackGenerator.absenceTime.Current);
        if (data.absenceDuration < longAbsence)
            return Task.FromResult(false);
        welcomeOrders = 0;
        return Task.FromResult(true);
    }

    public sealed class CompletedObserver : Filter<CompletedObserver>
    {
        public override int GetValue() => module.completed;
    }

    public readonly record struct OrderGeneratedEvent(Order order) : IServerEvent;

    public sealed class OrderBoardGeneratorCollection<TValue> : EnumStringCollection<OrderBoardGeneratorType, TValue>;
}
