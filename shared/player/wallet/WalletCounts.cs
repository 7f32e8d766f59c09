namespace Corvane.Modules;

/// <summary>What the player owns.</summary>
public static class WalletCounts
{
    public static int Count(this Inventory inventory, ItemStack stack) => stack.stackType switch
    {
        StackType.Currency => inventory.currency[(CurrencyType)stack.index].Count,
        StackType.Experience => inventory.experience,
        StackType.Population => PlayerCity.InstanceReadonly.population,
        StackType.Prosperity => PlayerCity.InstanceReadonly.prosperity,
        StackType.AvatarItem => inventory.avatars.Contains(stack.itemId) ? 1 : 0,
        StackType.EventCostItem => inventory.eventCostItems[stack.eventCostItem!]!.Count,
        StackType.ExpeditionItem => ExpeditionUtils.CountExpeditionItem(stack),
        _ when IsCounted(stack.stackType) => inventory.items[stack.itemId],
        _ => 0,
    };

    public static int Count(this Inventory inventory, ItemId id) => GameData.Get<GameItem>(id, throwOnNotFound: true) switch
    {
        AvatarData avatar => inventory.GetAvailableAvatars().Contains(avatar) ? 1 : 0,
        EventCostItem item => inventory.eventCostItems[item]!.Count,
        var item => inventory.items[item!],
    };

    public static ItemStack CountItemStack(this Inventory inventory, ItemStack stack) => stack.WithAmount(inventory.Count(stack));

    public static bool Enough(this Inventory inventory, ItemStack stack) => inventory.Count(stack) >= stack.amount;

    /// <summary>The same for a list, without allocating.</summary>
    public static bool Enough(this Inventory inventory, ReadOnlySpan<ItemStack> stacks)
    {
        foreach (var stack in stacks)
            if (!inventory.Enough(stack))
                return false;
        return true;
    }

    /// <param name="inventory">The wallet.</param>
    /// <param name="stacks">What is needed.</param>
    /// <param name="checkForDuplicates">Stacks of the same thing are one need, not each its own.</param>
    public static bool Enough(this Inventory inventory, IEnumerable<ItemStack> stacks, bool checkForDuplicates = false)
    {
        foreach (var stack in checkForDuplicates ? stacks.Group() : stacks)
            if (!inventory.Enough(stack))
                return false;
        return true;
    }

    /// <summary>What is in the barn.</summary>
    public static IEnumerable<ItemStack> AllItems(this Inventory inventory) =>
        from pair in inventory.items
        where pair is { Key: ItemData, Value: > 0 }
        select ItemStack.Item((ItemData)pair.Key, pair.Value);

    /// <summary>Every counted item of a class, those included of which none is left.</summary>
    public static IEnumerable<ItemStack> GetItems<T>(this Inventory inventory) where T : GameItem =>
        from pair in inventory.items
        where pair.Key is T
        select new ItemStack(ItemStackExtensions.GetStackType(pair.Key), pair.Value, pair.Key.itemId);

    public static OrderedHashSet<T> GetAvailableItems<T>(this Inventory inventory) where T : GameItem
    {
        var available = new OrderedHashSet<T>();
        foreach (var (item, _) in inventory.items)
            if (item is T wanted && inventory.Count(item.itemId) > 0)
                available.Add(wanted);
        return available;
    }

    /// <summary>The avatars that everybody has, and the player's own.</summary>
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

    /// <summary>Whether the goods of a sequence fit into the barn together. Nothing else takes room.</summary>
    public static bool EnoughStorageLimit(this Inventory inventory, IEnumerable<ItemStack> stacks)
    {
        long free = (long)inventory.storageLimit - inventory.storage;
        foreach (var stack in stacks)
            if (stack.stackType == StackType.Item && (free -= stack.amount) < 0)
                return false;
        return true;
    }

    public static bool EnoughStorageLimit(this Inventory inventory, ItemStack stack) =>
        stack.stackType != StackType.Item || inventory.EnoughStorageLimit(stack.amount);

    public static bool EnoughStorageLimit(this Inventory inventory, int count) =>
        inventory.storageLimit >= (long)inventory.storage + count;

    /// <summary>Kinds that the wallet counts by item. Only the goods among them are kept in the barn.</summary>
    internal static bool IsCounted(StackType type) => type is StackType.Item or StackType.SpecialItem or StackType.Ticket or
        StackType.FarmDecor or StackType.CitySlotSkin or StackType.BlastExpendableItem or StackType.ExpeditionCommonItem;
}
