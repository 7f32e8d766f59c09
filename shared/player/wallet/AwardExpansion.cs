namespace Corvane.Modules;

/// <summary>Replaces the chests among awards by random contents, for rewards that the player receives without opening a chest.</summary>
/// <remarks>
/// <para>Reading a result can draw random numbers, and reading it again can return other stacks. So read it only once. Don't copy it into a list where only
/// its first stack is needed, as in the cargo port: that could draw more numbers, and change all later ones.</para>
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
