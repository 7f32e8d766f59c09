namespace Corvane.Modules;

/// <summary>The architecture bureau. It gives series of orders with a time limit, and a chest for each completed series.</summary>
/// <remarks>Loaded at login. Otherwise, the server could load it during another request and start a series that the client couldn't predict.</remarks>
[InitModule]
public sealed partial class ArchitectureBureau : Module<ArchitectureBureau>, IModuleValidate, IServerEventObserver<PlayerCity.UpgradeBuildingEvent>
{
    /// <summary>The highest possible number of orders in a series. Higher numbers in damaged profiles are reduced to it.</summary>
    const int LongestSeries = 50;

    /// <summary>The current order. When the series is completed, its last order stays until the next series starts.</summary>
    public Order? order { get; internal set; }

    /// <summary>The number of completed orders in the current series.</summary>
    public int completed { get; internal set; }

    /// <summary>The number of orders in the current series.</summary>
    public int targetCount { get; internal set; }

    /// <summary>The time at which the current series of orders ends. Null before the first series.</summary>
    [Deadline] public Timestamp endTime { get; internal set; }

    /// <summary>The items that the orders of the current series have asked for so far.</summary>
    public List<ItemData> usedItems { get; internal set; } = [];

    /// <summary>The index of the text that each character said with the latest order.</summary>
    public ItemCollection<CharacterData, int> messages { get; internal set; } = new();

    /// <summary>Whether the current series of orders is over, so that the player waits for the next one. Stays true until that one starts.</summary>
    public bool IsCooldown => !endTime.IsNull && endTime.Passed;

    /// <summary>The time at which the next series can start.</summary>
    public Timestamp CooldownTime => endTime + Config.ordersCooldown;

    public bool CooldownPassed => !endTime.IsNull && CooldownTime.Passed;

    public bool CanComplete => !IsCooldown && order != null && Inventory.InstanceReadonly.Enough(order.required);

    /// <summary>Whether a new series is due. The server then calls <see cref="Validate"/>.</summary>
    public bool NeedValidate => (endTime.IsNull || CooldownPassed) && BureauStands;

    static ArchitectureBureauData Config => ArchitectureBureauData.Instance;

    static bool BureauStands => Config.GetRequirement().Satisfied();

    public override void Deserialize(SerializeMode mode)
    {
        completed = Math.Clamp(completed, 0, LongestSeries);
        targetCount = Math.Clamp(targetCount, 0, LongestSeries);
        usedItems ??= [];
        messages ??= new();
        usedItems.RemoveAll(item => item is null);
        if (order != null && (DroppedContent.IsInCost(order.required) || DroppedContent.IsIn(order.award)))
            order = null;
        if (mode == SerializeMode.Server)
            UpdateSeries();
    }

    /// <summary>Starts a new series if one is due, and replaces a missing order. Called when a server loads the profile.</summary>
    /// <remarks>The remarks of the class explain why this can't wait for the first call of <see cref="Validate"/>.</remarks>
    void UpdateSeries()
    {
        // A completed series ends at the moment of its completion. If that is in the future, the device's clock was ahead, and the series ends now.
        bool isCompleted = targetCount > 0 && completed >= targetCount;
        if (isCompleted)
            endTime = Timestamp.Min(endTime, Timestamp.Now);
        try
        {
            Validate(reconnecting: false);
            if (order == null && endTime.IsActive)
                order = GenerateOrder(completed);
        }
        catch (AssertionException failure)
        {
            // A mistake in the configuration must not prevent the login. The previous order is removed, so that the player can't complete it again.
            Logger.Current.LogException(failure);
            order = null;
        }
    }

    public void Validate(bool reconnecting)
    {
        if (NeedValidate)
            Restart();
    }

    /// <summary>Starts a new series of orders.</summary>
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
