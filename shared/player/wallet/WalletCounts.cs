namespace Corvane.Modules;

/// <summary>Extension methods that tell how much the player has of something, and whether that is enough.</summary>
/// <remarks>They are only correct for the current player's inventory, because other modules of the current profile contain some of the amounts.</remarks>
public static class WalletCounts
{
    /// <summary>Returns how much the player has of the stack's item or currency. The amount of the stack is ignored.</summary>
    /// <remarks>An avatar counts as 1 if the player has received it. Avatars that every player can use from the beginning count as 0.</remarks>
    public static int Count(this Inventory inventory, ItemStack stack)
    {
        if (IsStoredInItems(stack.stackType))
            return inventory.items[stack.itemId];
        return stack.stackType switch
        {
            StackType.Currency => inventory.currency[(CurrencyType)stack.index].Count,
            StackType.Experience => inventory.experience,
            StackType.AvatarItem => inventory.avatars.Contains(stack.itemId) ? 1 : 0,
            StackType.EventCostItem => inventory.eventCostItems[stack.eventCostItem!]!.Count,

            // Other modules contain these three.
            StackType.Population => PlayerCity.InstanceReadonly.population,
            StackType.Prosperity => PlayerCity.InstanceReadonly.prosperity,
            StackType.ExpeditionItem => ExpeditionUtils.CountExpeditionItem(stack),

            // The wallet doesn't keep the other types. For example, chests are opened, and expedition food becomes energy.
            _ => 0,
        };
    }

    /// <summary>Returns how many of an item the player has.</summary>
    /// <remarks>
    /// An avatar counts as 1 if the player can use it. That includes avatars that every player can use from the beginning, unlike in the overload for stacks.
    /// </remarks>
    public static int Count(this Inventory inventory, ItemId id) => GameData.Get<GameItem>(id, throwOnNotFound: true) switch
    {
        AvatarData avatar => inventory.GetAvailableAvatars().Contains(avatar) ? 1 : 0,
        EventCostItem item => inventory.eventCostItems[item]!.Count,
        var item => inventory.items[item!],
    };

    /// <summary>Returns all that the player has of the stack's item or currency.</summary>
    public static ItemStack CountItemStack(this Inventory inventory, ItemStack stack) => stack.WithAmount(inventory.Count(stack));

    /// <summary>Returns whether the player has at least the amount of the stack.</summary>
    public static bool Enough(this Inventory inventory, ItemStack stack) => inventory.Count(stack) >= stack.amount;

    /// <summary>Returns whether the player has each of the stacks. Equal stacks aren't added up: two stacks of 3 planks only need 3 planks.</summary>
    /// <remarks>The compiler chooses this overload for arrays. It does the same as the next one by default, but allocates no memory.</remarks>
    public static bool Enough(this Inventory inventory, ReadOnlySpan<ItemStack> stacks)
    {
        foreach (var stack in stacks)
            if (!inventory.Enough(stack))
                return false;
        return true;
    }

    /// <summary>Returns whether the player has each of the stacks.</summary>
    /// <param name="inventory">The current player's inventory.</param>
    /// <param name="stacks">The stacks to look for.</param>
    /// <param name="checkForDuplicates">Whether to add up equal stacks first. Only necessary if an item can be in the list twice.</param>
    public static bool Enough(this Inventory inventory, IEnumerable<ItemStack> stacks, bool checkForDuplicates = false) =>
        (checkForDuplicates ? stacks.Group() : stacks).All(stack => inventory.Enough(stack));

    /// <summary>Whether <see cref="Inventory.items"/> contains the player's amounts of this stack type.</summary>
    internal static bool IsStoredInItems(StackType type) => type is StackType.Item or StackType.SpecialItem or StackType.Ticket or
        StackType.FarmDecor or StackType.CitySlotSkin or StackType.BlastExpendableItem or StackType.ExpeditionCommonItem;
}
