namespace Corvane;

/// <summary>Extension methods for lists of stacks, such as the cost of a recipe or the rewards of a quest.</summary>
/// <remarks>Two stacks have the same content if both contain wheat, for example, in any amount. The operator <c>==</c> of stacks compares only that.</remarks>
public static class ItemStackLists
{
    /// <summary>Returns the first stack, or <see cref="ItemStack.None"/> if the list is empty.</summary>
    public static ItemStack FirstStack(this ItemStack[] stacks) => stacks.Length > 0 ? stacks[0] : ItemStack.None;

    /// <summary>Multiplies the amount of each stack, like <see cref="ItemStack.Multiply"/>, which rounds it up.</summary>
    public static IEnumerable<ItemStack> Multiply(this ItemStack[] stacks, float modifier) =>
        stacks.Select(stack => stack.Multiply(modifier));

    /// <summary>Returns a new list: the first one, with the stacks of the second one added by <see cref="AddStack"/>. Null counts as an empty list.</summary>
    public static ItemStack[] Add(this ItemStack[]? first, ItemStack[]? second)
    {
        var sum = (first ?? []).Select(WithoutExtra).ToList();
        foreach (var stack in second ?? [])
            sum.AddStack(stack);
        return [.. sum];
    }

    /// <summary>Returns the contents of the chests in a stack, or the stack itself if it holds something else.</summary>
    /// <remarks>The contents are drawn at random whenever the result is enumerated, so enumerate it only once.</remarks>
    public static IEnumerable<ItemStack> OpenChests(this ItemStack stack) => stack.stackType == StackType.DropTable
        ? Enumerable.Range(0, stack.amount).SelectMany(_ => stack.dropTable.Drop())
        : [stack];

    /// <summary>Adds the amount to the first stack with the same content. If there is none, appends the stack to the list.</summary>
    public static void AddStack(this List<ItemStack> stacks, ItemStack added)
    {
        int index = stacks.FindIndex(stack => stack == added);
        if (index < 0)
            stacks.Add(WithoutExtra(added));
        else
            stacks[index] = added.WithAmount(WalletMath.Add(stacks[index].amount, added.amount));
    }

    /// <summary>Returns the stack without <see cref="ItemStack.extra"/>, which describes a single stack and would be wrong for a sum.</summary>
    static ItemStack WithoutExtra(ItemStack stack) => stack.WithAmount(stack.amount);
}
