namespace Corvane.Modules;

/// <summary>Replaces chests among awards by random contents. Used for the cargo port, whose ships bring the contents and not the chests.</summary>
/// <remarks>
/// Some chests draw a random stack only when the caller reads it, and draw again if it is read again. So read a result only once, and no further than you need:
/// for the award of a ship, only the first stack is read. Reading more draws more random numbers, and so changes all later random results of the player.
/// </remarks>
public static class AwardExpansion
{
    /// <summary>Returns the contents of a single chest, or the stack itself if it isn't a chest.</summary>
    /// <remarks>Opens only one chest, whatever the stack's amount. <see cref="ItemStackLists.OpenChests"/> opens all.</remarks>
    /// <param name="inventory">Not used. Chests always use the level and the random numbers of the current player.</param>
    /// <param name="stack">The award.</param>
    /// <param name="recursive">Whether to open the chests inside the chest, too.</param>
    public static IEnumerable<ItemStack> ExpandAward(this Inventory inventory, ItemStack stack, bool recursive)
    {
        if (stack.stackType != StackType.DropTable)
            return [stack];
        var contents = stack.dropTable.Drop();
        return recursive ? inventory.ExpandAwards(contents, recursive) : contents;
    }

    /// <summary>Calls <see cref="ExpandAward"/> for each stack, at the moment when the caller reads its contents.</summary>
    public static IEnumerable<ItemStack> ExpandAwards(this Inventory inventory, IEnumerable<ItemStack> stacks, bool recursive) =>
        stacks.SelectMany(stack => inventory.ExpandAward(stack, recursive));
}
