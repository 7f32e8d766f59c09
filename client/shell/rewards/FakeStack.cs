namespace Corvane.Gui.Shell;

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
