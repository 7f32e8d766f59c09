namespace Corvane.Modules;

/// <summary>Replaces chests among awards by their contents. The cargo port needs this, because its ships bring no chests.</summary>
/// <remarks>
/// A chest is opened only when the result is enumerated, and then again each time. So enumerate a result once, and no further than necessary: chests that stay
/// closed use up none of the player's random numbers.
/// </remarks>
public static class AwardExpansion
{
    /// <summary>Returns the random contents of a chest, or the stack itself if it isn't a chest.</summary>
    /// <param name="inventory">The player's wallet, as in all methods for awards. It doesn't change.</param>
    /// <param name="stack">The award. The cargo port passes single chests, so only one is opened, whatever the amount.</param>
    /// <param name="recursive">Whether to open the chests inside the chest, too.</param>
    public static IEnumerable<ItemStack> ExpandAward(this Inventory inventory, ItemStack stack, bool recursive)
    {
        if (stack.stackType != StackType.DropTable)
        {
            yield return stack;
            yield break;
        }
        var contents = stack.dropTable.Drop();
        foreach (var award in recursive ? inventory.ExpandAwards(contents, recursive: true) : contents)
            yield return award;
    }

    /// <summary>Does the same as <see cref="ExpandAward"/> for each stack.</summary>
    public static IEnumerable<ItemStack> ExpandAwards(this Inventory inventory, IEnumerable<ItemStack> stacks, bool recursive) =>
        stacks.SelectMany(stack => inventory.ExpandAward(stack, recursive));
}
