namespace Corvane.Modules;

/// <summary>The architecture bureau. It gives series of orders with a time limit, and a chest for each completed series.</summary>
/// <remarks>
/// The first series starts when the bureau is built. Each series ends when its last order is completed or its time is up. After a pause, the next one is due:
/// the client asks for it, or a server starts it while loading the profile.
/// </remarks>
public sealed partial class ArchitectureBureau : Module<ArchitectureBureau>, IServerEventObserver<PlayerCity.UpgradeBuildingEvent>
{
    /// <summary>The current order. When the series is completed, its last order stays until the next series starts. Null if there is no order.</summary>
    public Order? order { get; internal set; }

    /// <summary>The number of completed orders in the current series.</summary>
    public int completed { get; internal set; }

    /// <summary>The number of orders in the current series.</summary>
    public int targetCount { get; internal set; }

    /// <summary>The time at which the current series of orders ends. Null before the first series.</summary>
    [Deadline] public Timestamp endTime { get; internal set; }

    /// <summary>The items that the orders of the current series have asked for so far.</summary>
    public List<ItemData> usedItems { get; internal set; } = [];

    /// <summary>The index of the text that each character said with its latest order. The character's next order comes with the next text.</summary>
    public ItemCollection<CharacterData, int> messages { get; internal set; } = new();

    /// <summary>Whether the current series of orders is over, so that the player waits for the next one. Stays true until that one starts.</summary>
    public bool IsCooldown => !endTime.IsNull && endTime.Passed;

    /// <summary>The time at which the next series can start.</summary>
    public Timestamp CooldownTime => endTime + Config.ordersCooldown;

    public bool CooldownPassed => !endTime.IsNull && CooldownTime.Passed;

    public bool CanComplete => !IsCooldown && order != null && Inventory.InstanceReadonly.Enough(order.required);

    static ArchitectureBureauData Config => ArchitectureBureauData.Instance;

    static bool BureauStands => Config.GetRequirement().Satisfied();

    /// <summary>Starts a new series of orders.</summary>
    public void Restart()
    {
        endTime = Timestamp.Now + Config.ordersDuration;
        completed = 0;
        targetCount = Config.ordersCount;
        usedItems.Clear();
        order = GenerateOrder(index: 0);
    }

    /// <summary>Starts the first series when the bureau has been built.</summary>
    /// <returns>True after each upgrade of the bureau. The module then counts as changed, even if no series has started.</returns>
    bool IServerEventObserver<PlayerCity.UpgradeBuildingEvent>.Event(PlayerCity.UpgradeBuildingEvent data)
    {
        if (data.sceneId != Config.needCitySlot || !BureauStands)
            return false;
        if (endTime.IsNull)
            Restart();
        return true;
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class Order
    {
        public ItemStack[] required = [];

        /// <summary>The reward before perks.</summary>
        public ItemStack[] award = [];

        public CharacterData? character;

        public IEnumerable<ItemStack> AwardWithPerks => Perks.ApplyMoneyPerk(award);
    }
}
