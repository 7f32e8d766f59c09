namespace Corvane;

/// <summary>Splits stacks, so that one reward can be shown as several.</summary>
public static class StackSplitting
{
    public static IEnumerable<ItemStack> SplitByOne(this ItemStack stack)
    {
        for (int i = 0; i < stack.amount; i++)
            yield return stack.WithAmount(1);
    }

    public static IEnumerable<ItemStack> SplitByOne(this IEnumerable<ItemStack> stacks) => stacks.SelectMany(SplitByOne);

    /// <summary>
    /// Splits a stack into at most <paramref name="count"/> parts. Each has an amount of at least
    /// <paramref name="min"/>, except for the last one.
    /// </summary>
    public static IEnumerable<ItemStack> SplitItem(this ItemStack stack, int min, int count)
    {
        int size = Math.Max(min, (int)Math.Ceiling((double)stack.amount / count));
        int left = stack.amount;
        for (int i = 0; i < count; i++)
        {
            var part = stack.WithAmount(Math.Min(size, left));
            if (!part.exists)
                continue;
            left -= part.amount;
            yield return part;
        }
    }

    public static IEnumerable<ItemStack> SplitItem(this IEnumerable<ItemStack> stacks, int min, int count) =>
        stacks.SelectMany(stack => stack.SplitItem(min, count));

    /// <summary>Adds up stacks of the same item or currency.</summary>
    public static ItemStackCollection Group(this IEnumerable<ItemStack> stacks)
    {
        if (stacks is ItemStackCollection grouped)
            return grouped;
        var collection = new ItemStackCollection();
        collection.Add(stacks);
        return collection;
    }

    public static string ToString(this IEnumerable<ItemStack> stacks, string separator) => string.Join(separator, stacks);
}
