namespace Corvane.Modules;

/// <summary>Extension methods that count what the player owns.</summary>
public static class WalletCounts
{
    /// <summary>Returns how much the player has of the stack's item or currency. The amount of the stack is ignored.</summary>
    public static int Count(this Inventory inventory, ItemStack stack) => stack.stackType switch
    {
        StackType.Currency => inventory.currency[(CurrencyType)stack.index].Count,
        StackType.Experience => inventory.experience,
        StackType.Population => PlayerCity.InstanceReadonly.population,
        StackType.Prosperity => PlayerCity.InstanceReadonly.prosperity,
        StackType.AvatarItem => inventory.avatars.Contains(stack.itemId) ? 1 : 0,
        StackType.EventCostItem => inventory.eventCostItems[stack.eventCostItem!]!.Count,
        StackType.ExpeditionItem => ExpeditionUtils.CountExpeditionItem(stack),
        _ when IsStoredInItems(stack.stackType) => inventory.items[stack.itemId],
        _ => 0,
    };

    /// <summary>Returns how many of an item the player has. Unlike for a stack, avatars that every player can use count, too.</summary>
    public static int Count(this Inventory inventory, ItemId id) => GameData.Get<GameItem>(id, throwOnNotFound: true) switch
    {
        AvatarData avatar => inventory.GetAvailableAvatars().Contains(avatar) ? 1 : 0,
        EventCostItem item => inventory.eventCostItems[item]!.Count,
        var item => inventory.items[item!],
    };

    public static ItemStack CountItemStack(this Inventory inventory, ItemStack stack) => stack.WithAmount(inventory.Count(stack));

    public static bool Enough(this Inventory inventory, ItemStack stack) => inventory.Count(stack) >= stack.amount;

    /// <summary>Whether the player owns each of the stacks. Doesn't add up the amounts of equal stacks, and doesn't allocate memory.</summary>
    public static bool Enough(this Inventory inventory, ReadOnlySpan<ItemStack> stacks)
    {
        foreach (var stack in stacks)
            if (!inventory.Enough(stack))
                return false;
        return true;
    }

    /// <summary>Whether the player owns all of the stacks. Without <paramref name="checkForDuplicates"/>, this is the same as for a span.</summary>
    /// <param name="inventory">The player's wallet.</param>
    /// <param name="stacks">The stacks to look for.</param>
    /// <param name="checkForDuplicates">Whether to add up the amounts of equal stacks first. Set this if the list can contain an item twice.</param>
    public static bool Enough(this Inventory inventory, IEnumerable<ItemStack> stacks, bool checkForDuplicates = false)
    {
        foreach (var stack in checkForDuplicates ? stacks.Group() : stacks)
            if (!inventory.Enough(stack))
                return false;
        return true;
    }

    /// <summary>Returns all items in the barn.</summary>
    public static IEnumerable<ItemStack> AllItems(this Inventory inventory) =>
        from pair in inventory.items
        where pair is { Key: ItemData, Value: > 0 }
        select ItemStack.Item((ItemData)pair.Key, pair.Value);

    /// <summary>Returns the stacks of all items of a class in the wallet, including items with the amount 0.</summary>
    public static IEnumerable<ItemStack> GetItems<T>(this Inventory inventory) where T : GameItem =>
        from pair in inventory.items
        where pair.Key is T
        select new ItemStack(ItemStackExtensions.GetStackType(pair.Key), pair.Value, pair.Key.itemId);

    /// <summary>Returns the items that exist only on an expedition, and that the player has found there and not used yet.</summary>
    public static IEnumerable<ItemStack> GetExpeditionItems(this Inventory inventory, ExpeditionData expedition) =>
        from node in expedition.Nodes
        where node.ProducesItems
        let stack = inventory.CountItemStack(ItemStack.ExpeditionItem(node, 1))
        where stack.amount > 0
        select stack;

    public static OrderedHashSet<T> GetAvailableItems<T>(this Inventory inventory) where T : GameItem
    {
        var available = new OrderedHashSet<T>();
        foreach (var (item, _) in inventory.items)
            if (item is T wanted && inventory.Count(item.itemId) > 0)
                available.Add(wanted);
        return available;
    }

    /// <summary>Returns the avatars that every player can use, and those that this player owns.</summary>
    public static OrderedHashSet<AvatarData> GetAvailableAvatars(this Inventory inventory)
    {
        var available = new OrderedHashSet<AvatarData>();
        foreach (var stack in GlobalConfigs.Instance.defaultAvatars)
            if (stack.avatar is { } avatar)
                available.Add(avatar);
        foreach (var id in inventory.avatars)
            if (GameData.As<AvatarData>(id) is { } avatar)
                available.Add(avatar);
        return available;
    }

    /// <summary>Whether the barn has room for all items in the list together. Stacks that aren't stored in the barn need no room.</summary>
    public static bool EnoughStorageLimit(this Inventory inventory, IEnumerable<ItemStack> stacks)
    {
        long free = (long)inventory.storageLimit - inventory.storage;
        foreach (var stack in stacks)
        {
            if (stack.stackType != StackType.Item)
                continue;
            free -= stack.amount;
            if (free < 0)
                return false;
        }
        return true;
    }

    public static bool EnoughStorageLimit(this Inventory inventory, ItemStack stack) =>
        stack.stackType != StackType.Item || inventory.EnoughStorageLimit(stack.amount);

    public static bool EnoughStorageLimit(this Inventory inventory, int count) =>
        inventory.storageLimit >= (long)inventory.storage + count;

    /// <summary>Whether <see cref="Inventory.items"/> stores the player's amounts of this stack type. Only the type Item takes up room in the barn.</summary>
    internal static bool IsStoredInItems(StackType type) => type is StackType.Item or StackType.SpecialItem or StackType.Ticket or
        StackType.FarmDecor or StackType.CitySlotSkin or StackType.BlastExpendableItem or StackType.ExpeditionCommonItem;
}
