namespace Corvane.Modules;

/// <summary>The bureau, which gives series of orders against time, with a chest for a whole series.</summary>
/// <remarks>A server that read it only later would begin the next series in the middle of some other request, which clients can't predict.</remarks>
[InitModule]
public sealed partial class ArchitectureBureau : Module<ArchitectureBureau>, IModuleValidate, IServerEventObserver<PlayerCity.UpgradeBuildingEvent>
{
    /// <summary>A series keeps the length with which it began, but none is ever so long.</summary>
    const int LongestSeries = 50;

    /// <summary>The current order; it stays when the series is complete.</summary>
    public Order? order { get; internal set; }

    /// <summary>Orders of the series that are complete.</summary>
    public int completed { get; internal set; }

    /// <summary>Orders in the series.</summary>
    public int targetCount { get; internal set; }

    /// <summary>End of the series; null before the first one.</summary>
    [Deadline] public Timestamp endTime { get; internal set; }

    /// <summary>Items that the series has asked for already.</summary>
    public List<ItemData> usedItems { get; internal set; } = [];

    /// <summary>Which message each character says next.</summary>
    public ItemCollection<CharacterData, int> messages { get; internal set; } = new();

    /// <summary>The series is over.</summary>
    public bool IsCooldown => !endTime.IsNull && endTime.Passed;

    /// <summary>When the next series may start.</summary>
    public Timestamp CooldownTime => endTime + Config.ordersCooldown;

    public bool CooldownPassed => !endTime.IsNull && CooldownTime.Passed;

    public bool CanComplete => !IsCooldown && order != null && Inventory.InstanceReadonly.Enough(order.required);

    public bool NeedValidate => (endTime.IsNull || CooldownPassed) && BureauStands;

    static ArchitectureBureauData Config => ArchitectureBureauData.Instance;

    static bool BureauStands => Config.GetRequirement().Satisfied();

    public override void Deserialize(SerializeMode mode)
    {
        (completed, targetCount) = (Math.Clamp(completed, 0, LongestSeries), Math.Clamp(targetCount, 0, LongestSeries));
        usedItems ??= [];
        messages ??= new();
        usedItems.RemoveAll(item => item is null);
        if (order != null && (DroppedContent.IsInCost(order.required) || DroppedContent.IsIn(order.award)))
            order = null;
        if (mode != SerializeMode.Server)
            return;
        // A series that is done ended while the clock was ahead, and only the pause is left to wait for.
        if (targetCount > 0 && completed >= targetCount)
            endTime = Timestamp.Min(endTime, Timestamp.Now);
        try
        {
            Validate(reconnecting: false);
            if (order == null && endTime.IsActive)
                order = GenerateOrder(completed);
        }
        catch (AssertionException failure)
        {
            // No gap in the configuration may keep a player out of the game. The last series' order can't be handed in again.
            Logger.Current.LogException(failure);
            order = null;
        }
    }

    public void Validate(bool reconnecting)
    {
        if (NeedValidate)
            Restart();
    }

    /// <summary>Starts a series.</summary>
    public void Restart()
    {
        endTime = Timestamp.Now + Config.ordersDuration;
        completed = 0;
        targetCount = Config.ordersCount;
        usedItems.Clear();
        order = GenerateOrder(0);
    }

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
