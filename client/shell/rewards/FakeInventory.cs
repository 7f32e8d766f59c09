using Corvane.Modules;

namespace Corvane.Gui.Shell;

/// <summary>
/// What counters show: the wallet, less what still flies towards them, and with what the player has taken but the
/// wallet hasn't got yet.
/// </summary>
public static class FakeInventory
{
    static readonly PerRun<Difference> Run = new(() => new());

    /// <summary>A counter may have to show another amount.</summary>
    public static Signal OnChanged => Run.Value.Changed;

    public static int Storage => Shown(Inventory.InstanceReadonly.storage, GetAdjustment(StackType.Item, 0));

    public static int Experience => Shown(Inventory.InstanceReadonly.experience, GetAdjustment(StackType.Experience, 0));

    public static int Cash => Shown(Inventory.InstanceReadonly.cash, GetCurrencyAdjustment(CurrencyType.Cash));

    public static int Money => Shown(Inventory.InstanceReadonly.money, GetCurrencyAdjustment(CurrencyType.Money));

    public static int StoryPoints => Shown(Inventory.InstanceReadonly.storyPoints, GetCurrencyAdjustment(CurrencyType.StoryPoints));

    /// <summary>May be negative, while more of it flies than there was.</summary>
    public static int Item(ItemStack stack) => Inventory.InstanceReadonly.Count(stack) + GetAdjustment(stack);

    /// <summary>How much to add to what the wallet holds.</summary>
    public static int GetAdjustment(StackType type, int index) => GetFakeAmount(type, index) - GetFlyAmount(type, index);

    /// <inheritdoc cref="GetAdjustment(StackType, int)"/>
    public static int GetAdjustment(ItemStack stack) => GetFakeAmount(stack) - GetFlyAmount(stack);

    public static int GetCurrencyAdjustment(CurrencyType currency) => GetAdjustment(StackType.Currency, (int)currency);

    /// <summary>How much is shown that the wallet hasn't got yet.</summary>
    public static int GetFakeAmount(StackType type, int index) => GetAmount(Run.Value.Faked, type, index);

    /// <inheritdoc cref="GetFakeAmount(StackType, int)"/>
    public static int GetFakeAmount(ItemStack stack) => GetAmount(Run.Value.Faked, stack);

    /// <summary>How much is still in the air.</summary>
    public static int GetFlyAmount(StackType type, int index) => GetAmount(Run.Value.Flying, type, index);

    /// <inheritdoc cref="GetFlyAmount(StackType, int)"/>
    public static int GetFlyAmount(ItemStack stack) => GetAmount(Run.Value.Flying, stack);

    internal static void AddFake(FakeStack stack) => Add(stack, Run.Value.Faked);

    internal static void AddFlying(FakeStack stack) => Add(stack, Run.Value.Flying);

    internal static void Remove(FakeStack stack)
    {
        // Both: a stack can be taken and fly at the same time.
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

    /// <summary>What lies between the wallet and what is shown.</summary>
    sealed class Difference
    {
        public Difference() => GameRun.Current.Own(Inventory.Follow(Changed.Raise));

        public Signal Changed { get; } = new();
        public List<FakeStack> Faked { get; } = [];
        public List<FakeStack> Flying { get; } = [];
    }
}

/// <summary>Says that some stacks are shown otherwise than the wallet holds them, for as long as it isn't disposed.</summary>
public sealed class FakeStack(params ItemStack[] items) : IDisposable
{
    public ItemStack[] items { get; } = items;

    /// <summary>The player sees them already, but the wallet hasn't got them yet.</summary>
    public FakeStack Fake()
    {
        FakeInventory.AddFake(this);
        return this;
    }

    /// <summary>The wallet has got them already, but they are still in the air.</summary>
    public FakeStack Fly()
    {
        FakeInventory.AddFlying(this);
        return this;
    }

    public void Dispose() => FakeInventory.Remove(this);

    /// <summary>How much of one resource there is in it.</summary>
    /// <param name="type">Of items all kinds count together.</param>
    /// <param name="index">Tells currencies and goals apart.</param>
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

    /// <summary>How much of the same thing there is in it.</summary>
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
