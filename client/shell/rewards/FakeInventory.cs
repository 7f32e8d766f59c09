namespace Corvane.Gui.Shell;

/// <summary>The amounts that counters show.</summary>
/// <remarks>They differ from the wallet: they leave out rewards that are still flying, and include those that the player has seen but not received.</remarks>
public static class FakeInventory
{
    static readonly PerRun<Difference> Run = new(() => new());

    /// <summary>The event that is raised when counters may have to show other amounts.</summary>
    public static Signal OnChanged => Run.Value.Changed;

    public static int Storage => Shown(Inventory.InstanceReadonly.storage, GetAdjustment(StackType.Item, 0));

    public static int Experience => Shown(Inventory.InstanceReadonly.experience, GetAdjustment(StackType.Experience, 0));

    public static int Cash => Shown(Inventory.InstanceReadonly.cash, GetCurrencyAdjustment(CurrencyType.Cash));

    public static int Money => Shown(Inventory.InstanceReadonly.money, GetCurrencyAdjustment(CurrencyType.Money));

    public static int StoryPoints => Shown(Inventory.InstanceReadonly.storyPoints, GetCurrencyAdjustment(CurrencyType.StoryPoints));

    /// <summary>Returns the amount that counters show. It can be negative, for example if the player has spent items that still fly to their counter.</summary>
    public static int Item(ItemStack stack) => Inventory.InstanceReadonly.Count(stack) + GetAdjustment(stack);

    /// <summary>Returns the number to add to the amount in the wallet to get the amount that counters show.</summary>
    public static int GetAdjustment(StackType type, int index) => GetFakeAmount(type, index) - GetFlyAmount(type, index);

    /// <inheritdoc cref="GetAdjustment(StackType, int)"/>
    public static int GetAdjustment(ItemStack stack) => GetFakeAmount(stack) - GetFlyAmount(stack);

    public static int GetCurrencyAdjustment(CurrencyType currency) => GetAdjustment(StackType.Currency, (int)currency);

    /// <summary>Returns the amount that counters show although the wallet doesn't contain it yet.</summary>
    public static int GetFakeAmount(StackType type, int index) => GetAmount(Run.Value.Faked, type, index);

    /// <inheritdoc cref="GetFakeAmount(StackType, int)"/>
    public static int GetFakeAmount(ItemStack stack) => GetAmount(Run.Value.Faked, stack);

    /// <summary>Returns the amount that is still flying, so that counters leave it out.</summary>
    public static int GetFlyAmount(StackType type, int index) => GetAmount(Run.Value.Flying, type, index);

    /// <inheritdoc cref="GetFlyAmount(StackType, int)"/>
    public static int GetFlyAmount(ItemStack stack) => GetAmount(Run.Value.Flying, stack);

    internal static void AddFake(FakeStack stack) => Add(stack, Run.Value.Faked);

    internal static void AddFlying(FakeStack stack) => Add(stack, Run.Value.Flying);

    internal static void Remove(FakeStack stack)
    {
        // A stack can be in both lists at the same time, so both are always searched.
        if (Run.Value.Faked.Remove(stack) | Run.Value.Flying.Remove(stack))
            OnChanged.Raise();
    }

    static void Add(FakeStack stack, List<FakeStack> list)
    {
        list.Add(stack);
        OnChanged.Raise();
    }

    static int GetAmount(List<FakeStack> list, StackType type, int index)
    {
        int amount = 0;
        foreach (var stack in list)
            amount += stack.Calculate(type, index);
        return amount;
    }

    static int GetAmount(List<FakeStack> list, ItemStack wanted)
    {
        int amount = 0;
        foreach (var stack in list)
            amount += stack.Calculate(wanted);
        return amount;
    }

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

/// <summary>Makes counters show more or less of some stacks than the wallet contains, until this object is disposed.</summary>
public sealed class FakeStack(params ItemStack[] items) : IDisposable
{
    public ItemStack[] items { get; } = items;

    /// <summary>Makes counters include the stacks although the wallet doesn't contain them yet.</summary>
    public FakeStack Fake()
    {
        FakeInventory.AddFake(this);
        return this;
    }

    /// <summary>Makes counters leave out the stacks, because their icons are still flying. The wallet already contains them.</summary>
    public FakeStack Fly()
    {
        FakeInventory.AddFlying(this);
        return this;
    }

    public void Dispose() => FakeInventory.Remove(this);

    /// <summary>Returns how much of one resource these stacks contain.</summary>
    /// <param name="type">The type of the resource. All kinds of items count together.</param>
    /// <param name="index">The currency, or the goal of a puzzle. Ignored for other types.</param>
    public int Calculate(StackType type, int index)
    {
        int amount = 0;
        foreach (var item in items)
            if (type == StackType.Currency && index == (int)CurrencyType.ExpeditionEnergy && item.powerItem is { } power)
                amount += power.energyAmount;
            else if (item.stackType == type && (item.index == index || type is not (StackType.Currency or StackType.BlastScore)))
                amount += item.amount;
        return amount;
    }

    /// <summary>Returns how much of the given item or resource these stacks contain. The amount of <paramref name="stack"/> doesn't matter.</summary>
    public int Calculate(ItemStack stack)
    {
        if (stack.itemId == ItemId.None)
            return Calculate(stack.stackType, stack.index);
        int amount = 0;
        foreach (var item in items)
            if (item.EqualsType(stack))
                amount += item.amount;
        return amount;
    }
}
