namespace Corvane;

/// <summary>Extension methods for lists of stacks, such as costs and rewards.</summary>
public static class ItemStackLists
{
    /// <summary>Returns the first stack, or <see cref="ItemStack.None"/> if the list is empty.</summary>
    public static ItemStack FirstStack(this ItemStack[] stacks) => stacks.Length > 0 ? stacks[0] : ItemStack.None;

    /// <summary>Multiplies each amount and rounds it up.</summary>
    public static IEnumerable<ItemStack> Multiply(this ItemStack[] stacks, float modifier) =>
        stacks.Select(stack => stack.Multiply(modifier));

    /// <summary>Returns the first list with the stacks of the second one added. Where the content is the same, only the amount increases.</summary>
    public static ItemStack[] Add(this ItemStack[]? first, ItemStack[]? second)
    {
        var sum = (first ?? []).Select(stack => stack.WithAmount(stack.amount)).ToList();
        foreach (var stack in second ?? [])
            sum.AddStack(stack);
        return [.. sum];
    }

    /// <summary>Returns the contents of the chests in a stack, or the stack itself if it holds something else.</summary>
    /// <remarks>The contents are drawn at random whenever the result is enumerated, so enumerate it only once.</remarks>
    public static IEnumerable<ItemStack> OpenChests(this ItemStack stack) => stack.stackType == StackType.DropTable
        ? Enumerable.Range(0, stack.amount).SelectMany(_ => stack.dropTable.Drop())
        : [stack];

    /// <summary>Adds the amount to the first stack with the same content, or appends a new stack to the list.</summary>
    public static void AddStack(this List<ItemStack> stacks, ItemStack added)
    {
        int index = stacks.FindIndex(stack => stack == added);
        if (index < 0)
            stacks.Add(added.WithAmount(added.amount));
        else
            stacks[index] = added.WithAmount(WalletMath.Add(stacks[index].amount, added.amount));
    }
}
