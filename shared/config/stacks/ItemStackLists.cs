namespace Corvane;

/// <summary>Costs and rewards as a whole.</summary>
public static class ItemStackLists
{
    /// <summary>None for an empty list.</summary>
    public static ItemStack FirstStack(this ItemStack[] stacks) => stacks.Length > 0 ? stacks[0] : ItemStack.None;

    /// <summary>Each amount is rounded up on its own.</summary>
    public static IEnumerable<ItemStack> Multiply(this ItemStack[] stacks, float modifier) =>
        stacks.Select(stack => stack.Multiply(modifier));

    /// <summary>The first list with the second merged in. Equal stacks within the first stay apart.</summary>
    public static ItemStack[] Add(this ItemStack[]? first, ItemStack[]? second)
    {
        var sum = (first ?? []).Select(stack => stack.WithAmount(stack.amount)).ToList();
        foreach (var stack in second ?? [])
            sum.AddStack(stack);
        return [.. sum];
    }

    /// <summary>Adds to the first stack of the same thing, or at the end.</summary>
    public static void AddStack(this List<ItemStack> stacks, ItemStack added)
    {
        int index = stacks.FindIndex(stack => stack == added);
        if (index < 0)
            stacks.Add(added.WithAmount(added.amount));
        else
            stacks[index] = added.WithAmount(WalletMath.Add(stacks[index].amount, added.amount));
    }
}
