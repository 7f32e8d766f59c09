using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The order board, where characters of the town order items.</summary>
[InitModule]
[ModuleVersion(3)]
public sealed partial class Orderboard : Module<Orderboard>,
    IServerEventObserver<Inventory.LevelUpEvent>, IServerEventObserver<PlayerCity.UpgradeBuildingEvent>,
    IServerAsyncEventObserver<Status.NewSessionEvent>
{
    /// <summary>The number of orders generated for this player so far, which is also the number of the next order.</summary>
    public int totalOrders { get; internal set; }

    /// <summary>The number of predefined orders for new players that have been generated.</summary>
    public int firstOrders { get; internal set; }

    /// <summary>The number of welcome-back orders generated since the player's last long absence.</summary>
    public int welcomeOrders { get; internal set; }

    /// <summary>The number of orders generated for the tutorial about removing orders.</summary>
    public int deletemeOrders { get; internal set; }

    /// <summary>The day to which the following numbers belong, counted from 1970. The first order of another day resets them.</summary>
    public int day { get; internal set; }

    /// <summary>The number of orders generated on this day.</summary>
    public int dailyOrders { get; internal set; }

    /// <summary>The number of orders that the player has completed on this day. After many, the <see cref="HardcoreOrderGenerator"/> takes over.</summary>
    public int dailyCompleted { get; internal set; }

    /// <summary>How many of the completed orders came from the <see cref="HardcoreOrderGenerator"/>. Each of them makes its next order harder.</summary>
    public int dailyCompletedHardcore { get; internal set; }

    /// <summary>The number of orders generated on this day, for the types that have a daily limit.</summary>
    public OrderBoardGeneratorCollection<int> dailyOrdersByType { get; internal set; } = new();

    /// <summary>The number of orders completed on this day, for the same types.</summary>
    public OrderBoardGeneratorCollection<int> dailyCompletedByType { get; internal set; } = new();

    /// <summary>The orders in the slots of the board. An empty slot contains null.</summary>
    public Order?[] orders { get; internal set; } = [];

    /// <summary>The time from which the next order can be completed.</summary>
    public Timestamp collectTime { get; internal set; }

    /// <summary>The number of orders that the player has ever completed.</summary>
    public int completed { get; internal set; }

    /// <summary>The index of the text that each character said with the latest order.</summary>
    public ItemCollection<CharacterData, int> messages { get; internal set; } = new();

    public bool hasReadyOrder => Array.Exists(orders, order => order is { IsCooldown: false, CanComplete: true });

    /// <summary>The cooldown after the player completes an order.</summary>
    public Duration cooldown => completed < 1 ? OrderBoardConfig.Instance.firstCooldown : OrderBoardConfig.Instance.collectCooldown;

    public bool CanRemove => Inventory.InstanceReadonly.level >= OrderBoardConfig.Instance.cancellableLevel;

    /// <summary>The items of all orders on the board, including orders that aren't available yet.</summary>
    public IEnumerable<ItemStack> Required => orders.OfType<Order>().SelectMany(order => order.required);

    public int CountOrdersWithItem(ItemData item) =>
        orders.Count(order => order != null && order.required.Any(stack => stack.itemId == item.itemId));

    public override void Deserialize(SerializeMode mode)
    {
        dailyOrdersByType ??= new();
        dailyCompletedByType ??= new();
        orders ??= [];
        messages ??= new();
        // An update can remove items from the game. Orders that contain them could never be completed.
        for (int i = 0; i < orders.Length; i++)
            if (orders[i] is { } order && (DroppedContent.IsInCost(order.required) || DroppedContent.IsIn(order.award)))
                orders[i] = null;
        // Only the server fills the empty slots. The client receives the result.
        if (mode == SerializeMode.Server)
            ValidateOnLoad();
    }

    /// <summary>Converts data from an older version of the game. <see cref="Module.v"/> still contains that version.</summary>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        // Before version 3, profiles didn't contain this number.
        if (v < 3 && orders.Any(order => order?.type == OrderBoardGeneratorType.DeleteMe))
            deletemeOrders = 1;
    }

    // The following methods react to events and return whether the board has changed.

    /// <summary>Updates the board, because a new level can add a slot.</summary>
    bool IServerEventObserver<Inventory.LevelUpEvent>.Event(Inventory.LevelUpEvent data)
    {
        Validate();
        return true;
    }

    /// <summary>Fills empty slots, because a new home may bring a character who can place an order.</summary>
    bool IServerEventObserver<PlayerCity.UpgradeBuildingEvent>.Event(PlayerCity.UpgradeBuildingEvent data)
    {
        if (!orders.Contains(null) || CityData.Instance.GetSlot(data.sceneId) is not CityBuildingInstanceData { characters.Length: > 0 })
            return false;
        Validate();
        return true;
    }

    /// <summary>Allows new welcome-back orders when the player returns after a long absence.</summary>
    Task<bool> IServerAsyncEventObserver<Status.NewSessionEvent>.Event(Status.NewSessionEvent data)
    {
        var longAbsence = Duration.Hours((int)OrderBoardConfig.Instance.welcomeBackGenerator.absenceTime.Current);
        if (data.absenceDuration < longAbsence)
            return Task.FromResult(false);
        welcomeOrders = 0;
        return Task.FromResult(true);
    }

    /// <summary>Calls its listeners when the player has completed an order.</summary>
    public sealed class CompletedObserver : Filter<CompletedObserver>
    {
        public override int GetValue() => module.completed;
    }

    public readonly record struct OrderGeneratedEvent(Order order) : IServerEvent;

    public sealed class OrderBoardGeneratorCollection<TValue> : EnumStringCollection<OrderBoardGeneratorType, TValue>;
}
