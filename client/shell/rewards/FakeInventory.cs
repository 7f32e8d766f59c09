namespace Corvane.Gui.Shell;

/// <summary>The amounts that counters show.</summary>
/// <remarks>They differ from the wallet: they leave out rewards that are still flying, and include those that the player has seen but not received.</remarks>
public static class FakeInventory
{
    static readonly PerRun<Difference> Run = new(() => new());

    /// <summary>The event that is raised when counters may have to show other amounts.</summary>
    public static Signal OnChanged => Run.Value.Changed;

    // These amounts are never negative.

    public static int Storage => Shown(Inventory.InstanceReadonly.storage, GetAdjustment(StackType.Item, 0));
    public static int Experience => Shown(Inventory.InstanceReadonly.experience, GetAdjustment(StackType.Experience, 0));
    public static int Cash => Shown(Inventory.InstanceReadonly.cash, GetCurrencyAdjustment(CurrencyType.Cash));
    public static int Money => Shown(Inventory.InstanceReadonly.money, GetCurrencyAdjustment(CurrencyType.Money));
    public static int StoryPoints => Shown(Inventory.InstanceReadonly.storyPoints, GetCurrencyAdjustment(CurrencyType.StoryPoints));

    /// <summary>Returns the amount that counters show. It can be negative, for example if the player has spent items that still fly to their counter.</summary>
    public static int Item(ItemStack stack) => Inventory.InstanceReadonly.Count(stack) + GetAdjustment(stack);

    /// <summary>Returns the number to add to the amount in the wallet to get the amount that counters show.</summary>
    public static int GetAdjustment(ItemStack stack) => GetFakeAmount(stack) - GetFlyAmount(stack);

    /// <inheritdoc cref="GetAdjustment(ItemStack)"/>
    /// <param name="index">The currency, or the goal of a puzzle. Ignored for other types, so that all items count together.</param>
    public static int GetAdjustment(StackType type, int index) => GetAdjustment(CreateSample(type, index));

    public static int GetCurrencyAdjustment(CurrencyType currency) => GetAdjustment(StackType.Currency, (int)currency);

    /// <summary>Returns the amount that counters show although the wallet doesn't contain it yet.</summary>
    public static int GetFakeAmount(ItemStack stack) => GetAmount(Run.Value.Faked, stack);

    /// <inheritdoc cref="GetFakeAmount(ItemStack)"/>
    public static int GetFakeAmount(StackType type, int index) => GetFakeAmount(CreateSample(type, index));

    /// <summary>Returns the amount that is still flying, so that counters leave it out.</summary>
    public static int GetFlyAmount(ItemStack stack) => GetAmount(Run.Value.Flying, stack);

    /// <inheritdoc cref="GetFlyAmount(ItemStack)"/>
    public static int GetFlyAmount(StackType type, int index) => GetFlyAmount(CreateSample(type, index));

    internal static void AddFake(FakeStack stack) => Add(stack, Run.Value.Faked);

    internal static void AddFlying(FakeStack stack) => Add(stack, Run.Value.Flying);

    internal static void Remove(FakeStack stack)
    {
        bool wasFaked = Run.Value.Faked.Remove(stack);
        bool wasFlying = Run.Value.Flying.Remove(stack);
        if (wasFaked || wasFlying)
            OnChanged.Raise();
    }

    static void Add(FakeStack stack, List<FakeStack> list)
    {
        list.Add(stack);
        OnChanged.Raise();
    }

    static int GetAmount(List<FakeStack> list, ItemStack wanted)
    {
        int amount = 0;
        foreach (var stack in list)
            amount += stack.Calculate(wanted);
        return amount;
    }

    /// <summary>Creates a stack that stands for a resource without a record, such as a currency, or for all items together.</summary>
    static ItemStack CreateSample(StackType type, int index) => new(type, amount: 0, index: index);

    static int Shown(int amount, int adjustment) => (int)Math.Clamp((long)amount + adjustment, 0, int.MaxValue);

    /// <summary>The difference between the amounts in the wallet and those on the screen.</summary>
    sealed class Difference
    {
        public Difference() => GameRun.Current.Own(Inventory.Follow(Changed.Raise));

        public Signal Changed { get; } = new();
        public List<FakeStack> Faked { get; } = [];
        public List<FakeStack> Flying { get; } = [];
    }
}
