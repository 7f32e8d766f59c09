namespace Corvane.Modules;

/// <summary>Replaces the chests among awards by their contents, for rewards that the player receives without opening a chest.</summary>
/// <remarks>The wallet stays unchanged. These are extension methods of it only because all other methods for awards are.</remarks>
public static class AwardExpansion
{
    /// <summary>Returns the random contents of a chest, or the stack itself if it isn't a chest.</summary>
    /// <remarks>
    /// Opens only one chest, whatever the stack's amount. If <paramref name="recursive"/> is true, also opens the chests inside it.
    /// Enumerating the result again can return other stacks.
    /// </remarks>
    public static IEnumerable<ItemStack> ExpandAward(this Inventory inventory, ItemStack stack, bool recursive)
    {
        if (stack.stackType != StackType.DropTable)
            return [stack];
        var drop = stack.dropTable!.Drop();
        return recursive ? inventory.ExpandAwards(drop, recursive: true) : drop;
    }

    /// <inheritdoc cref="ExpandAward"/>
    public static IEnumerable<ItemStack> ExpandAwards(this Inventory inventory, IEnumerable<ItemStack> stacks, bool recursive) =>
        stacks.SelectMany(stack => inventory.ExpandAward(stack, recursive));
}
