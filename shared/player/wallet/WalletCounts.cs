namespace Corvane.Modules;

/// <summary>Extension methods that tell how much the player has of something, and whether that is enough for a price.</summary>
/// <remarks>
/// Call them only for the current player, for example <c>Inventory.InstanceReadonly.Enough(recipe.cost)</c>. Some amounts aren't in the inventory but in other
/// modules, and these are always those of the current player.
/// </remarks>
public static class WalletCounts
{
    /// <summary>Returns how much the player has of the stack's item or currency. The amount of the stack is ignored.</summary>
    /// <remarks>An avatar counts as 1 if the player has received it. Avatars that every player can use from the beginning count as 0.</remarks>
    public static int Count(this Inventory inventory, ItemStack stack) => stack.stackType switch
    {
        StackType.Currency => inventory.currency[(CurrencyType)stack.index].Count,
        StackType.Experience => inventory.experience,
        StackType.AvatarItem => inventory.avatars.Contains(stack.itemId) ? 1 : 0,
        StackType.EventCostItem => inventory.eventCostItems[stack.eventCostItem!]!.Count,
        var type when IsStoredInItems(type) => inventory.items[stack.itemId],

        // Other modules contain these three.
        StackType.Population => PlayerCity.InstanceReadonly.population,
        StackType.Prosperity => PlayerCity.InstanceReadonly.prosperity,
        StackType.ExpeditionItem => ExpeditionUtils.CountExpeditionItem(stack),

        // The wallet doesn't keep the other types. For example, chests are opened, and expedition food becomes energy.
        _ => 0,
    };

    /// <summary>Returns how many of an item the player has. The item must exist.</summary>
    /// <remarks>
    /// An avatar counts as 1 if the player can use it. That includes avatars that every player can use from the beginning, unlike in the overload for stacks.
    /// </remarks>
    public static int Count(this Inventory inventory, ItemId id) => GameData.Get<GameItem>(id, throwOnNotFound: true) switch
    {
        AvatarData avatar => inventory.GetAvailableAvatars().Contains(avatar) ? 1 : 0,
        EventCostItem item => inventory.eventCostItems[item]!.Count,
        var item => inventory.items[item!], // Get never returns null here: it would throw instead.
    };

    /// <summary>Returns all that the player has of the stack's item or currency.</summary>
    public static ItemStack CountItemStack(this Inventory inventory, ItemStack stack) => stack.WithAmount(inventory.Count(stack));

    /// <summary>Returns whether the player has at least the amount of the stack.</summary>
    public static bool Enough(this Inventory inventory, ItemStack stack) => inventory.Count(stack) >= stack.amount;

    /// <summary>Returns whether the player has each of the stacks.</summary>
    /// <param name="inventory">The current player's inventory.</param>
    /// <param name="stacks">The stacks to look for, such as a price.</param>
    /// <param name="checkForDuplicates">Whether to add up equal stacks first. Otherwise, 3 planks are enough for two stacks of 3 planks.</param>
    public static bool Enough(this Inventory inventory, IEnumerable<ItemStack> stacks, bool checkForDuplicates = false) =>
        (checkForDuplicates ? stacks.Group() : stacks).All(stack => inventory.Enough(stack));

    /// <summary>Returns whether the player has each of the stacks in an array. Doesn't add up equal stacks.</summary>
    /// <remarks>Prices are arrays, and screens check them often. So this overload allocates no memory, unlike the one for other lists.</remarks>
    public static bool Enough(this Inventory inventory, ReadOnlySpan<ItemStack> stacks)
    {
        foreach (var stack in stacks)
            if (!inventory.Enough(stack))
                return false;
        return true;
    }

    /// <summary>Returns whether <see cref="Inventory.items"/> contains the player's amounts of this stack type.</summary>
    internal static bool IsStoredInItems(StackType type) => type is StackType.Item or StackType.SpecialItem or StackType.Ticket or
        StackType.FarmDecor or StackType.CitySlotSkin or StackType.BlastExpendableItem or StackType.ExpeditionCommonItem;
}
