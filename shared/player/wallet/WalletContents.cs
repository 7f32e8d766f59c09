namespace Corvane.Modules;

/// <summary>Extension methods that list what the player owns. To count a single thing, use <see cref="WalletCounts"/> instead.</summary>
/// <remarks>
/// Most methods read <see cref="Inventory.items"/>. It contains the items in the barn, but also tickets, boosters, stored decorations and skins. Items that the
/// player has used up usually stay there, with the amount 0.
/// </remarks>
public static class WalletContents
{
    /// <summary>Returns all items in the barn: crops, products and materials.</summary>
    public static IEnumerable<ItemStack> AllItems(this Inventory inventory) => inventory.GetItems<ItemData>().Where(stack => stack.amount > 0);

    /// <summary>Returns the stacks of all items of a class, including those that are used up.</summary>
    public static IEnumerable<ItemStack> GetItems<T>(this Inventory inventory) where T : GameItem =>
        from pair in inventory.items
        where pair.Key is T
        select new ItemStack(ItemStackExtensions.GetStackType(pair.Key), pair.Value, pair.Key.itemId);

    /// <summary>Returns the items of a class of which the player has at least one, without their amounts.</summary>
    public static OrderedHashSet<T> GetAvailableItems<T>(this Inventory inventory) where T : GameItem =>
        [.. inventory.items.Where(pair => pair.Value > 0).Select(pair => pair.Key).OfType<T>()];

    /// <summary>Returns the items that exist only on one expedition, and that the player has found there and not used yet.</summary>
    /// <remarks>Goals of the expedition yield these items for other goals. The wallet doesn't store them: <see cref="ExpeditionUtils"/> counts them.</remarks>
    public static IEnumerable<ItemStack> GetExpeditionItems(this Inventory inventory, ExpeditionData expedition) =>
        from node in expedition.Nodes
        where node.ProducesItems
        let stack = inventory.CountItemStack(ItemStack.ExpeditionItem(node, 1))
        where stack.amount > 0
        select stack;

    /// <summary>Returns the avatars that every player can use, and then those that this player has received.</summary>
    public static OrderedHashSet<AvatarData> GetAvailableAvatars(this Inventory inventory)
    {
        var common = GlobalConfigs.Instance.defaultAvatars.Select(stack => stack.avatar);
        var received = inventory.avatars.Select(id => GameData.As<AvatarData>(id));
        return [.. common.Concat(received).OfType<AvatarData>()]; // Leaves out avatars that no longer exist.
    }
}
