namespace Corvane.Gui.Shell;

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
        bool isExpeditionEnergy = type == StackType.Currency && index == (int)CurrencyType.ExpeditionEnergy;
        bool needsIndex = type is StackType.Currency or StackType.BlastScore;
        int amount = 0;
        foreach (var item in items)
            // The wallet contains expedition food as energy. A stack counts as one piece of food.
            if (isExpeditionEnergy && item.powerItem is { } food)
                amount += food.energyAmount;
            else if (item.stackType == type && (!needsIndex || item.index == index))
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
