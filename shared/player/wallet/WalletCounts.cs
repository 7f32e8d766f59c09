namespace Corvane.Modules;

/// <summary>Extension methods that tell how much the player has of something, and whether that is enough.</summary>
public static class WalletCounts
{
    /// <summary>Returns how much the player has of the stack's item or currency. The amount of the stack is ignored.</summary>
    /// <remarks>For an avatar, returns 1 only if the player has received it. Those that every player can use don't count.</remarks>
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

    /// <summary>Returns how many of an item the player has. For an avatar, returns 1 if the player can use it, received or not.</summary>
    public static int Count(this Inventory inventory, ItemId id) => GameData.Get<GameItem>(id, throwOnNotFound: true) switch
    {
        AvatarData avatar => inventory.GetAvailableAvatars().Contains(avatar) ? 1 : 0,
        EventCostItem item => inventory.eventCostItems[item]!.Count,
        var item => inventory.items[item!],
    };

    /// <summary>Returns all that the player has of the stack's item or currency.</summary>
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

    /// <summary>Whether the player owns each of the stacks.</summary>
    /// <param name="inventory">The player's wallet.</param>
    /// <param name="stacks">The stacks to look for.</param>
    /// <param name="checkForDuplicates">Whether to add up the amounts of equal stacks first. Set this if the list can contain an item twice.</param>
    public static bool Enough(this Inventory inventory, IEnumerable<ItemStack> stacks, bool checkForDuplicates = false) =>
        (checkForDuplicates ? stacks.Group() : stacks).All(stack => inventory.Enough(stack));

    /// <summary>Whether <see cref="Inventory.items"/> stores the player's amounts of this stack type. Only the type Item takes up room in the barn.</summary>
    internal static bool IsStoredInItems(StackType type) => type is StackType.Item or StackType.SpecialItem or StackType.Ticket or
        StackType.FarmDecor or StackType.CitySlotSkin or StackType.BlastExpendableItem or StackType.ExpeditionCommonItem;
}
