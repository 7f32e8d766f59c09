namespace Corvane.Modules;

/// <summary>Replaces the chests among awards by random contents, for rewards that the player receives without opening a chest.</summary>
/// <remarks>
/// <para>Some chests draw a random stack only when the caller reads it, and draw again if it is read again. Each draw changes all later random results of the
/// player. So read a result only once, and stop after the last stack that you need: the cargo port, for example, reads only the first one.</para>
/// <para>The wallet isn't used. It is a parameter only so that these methods are called like all others for awards.</para>
/// </remarks>
public static class AwardExpansion
{
    /// <summary>Returns the contents of a single chest, whatever the stack's amount. Returns the stack itself if it isn't a chest.</summary>
    /// <remarks>To open all chests of a stack, use <see cref="ItemStackLists.OpenChests"/>.</remarks>
    /// <param name="inventory">Not used.</param>
    /// <param name="stack">The award.</param>
    /// <param name="recursive">Whether to open the chests inside the chest, too.</param>
    public static IEnumerable<ItemStack> ExpandAward(this Inventory inventory, ItemStack stack, bool recursive)
    {
        if (stack.stackType != StackType.DropTable)
            return [stack];
        var contents = stack.dropTable.Drop();
        return recursive ? inventory.ExpandAwards(contents, recursive) : contents;
    }

    /// <summary>Does the same as <see cref="ExpandAward"/> for each stack.</summary>
    public static IEnumerable<ItemStack> ExpandAwards(this Inventory inventory, IEnumerable<ItemStack> stacks, bool recursive) =>
        stacks.SelectMany(stack => inventory.ExpandAward(stack, recursive));
}
