namespace Corvane.Modules;

/// <summary>Extension methods that tell how much the player has of something, and whether that is enough.</summary>
/// <remarks>They are only correct for the current player's inventory, because other modules of the current profile contain some of the amounts.</remarks>
public static class WalletCounts
{
    /// <summary>Returns how much the player has of the stack's item or currency. The amount of the stack is ignored.</summary>
    /// <remarks>For an avatar, returns 1 if the player has received it. Avatars that every player can use don't count.</remarks>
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
        _ => 0,
    };

    /// <summary>Returns how many of an item the player has.</summary>
    /// <remarks>For an avatar, returns 1 if the player can use it. Unlike in the other overload, it needn't have been received.</remarks>
    public static int Count(this Inventory inventory, ItemId id) => GameData.Get<GameItem>(id, throwOnNotFound: true) switch
    {
        AvatarData avatar => inventory.GetAvailableAvatars().Contains(avatar) ? 1 : 0,
        EventCostItem item => inventory.eventCostItems[item]!.Count,
        var item => inventory.items[item!],
    };

    /// <summary>Returns all that the player has of the stack's item or currency.</summary>
    public static ItemStack CountItemStack(this Inventory inventory, ItemStack stack) => stack.WithAmount(inventory.Count(stack));

    public static bool Enough(this Inventory inventory, ItemStack stack) => inventory.Count(stack) >= stack.amount;

    /// <summary>Whether the player owns each of the stacks. No item may be in the list twice, because the amounts aren't added up.</summary>
    /// <remarks>Unlike the overload for other lists, this one allocates no memory.</remarks>
    public static bool Enough(this Inventory inventory, ReadOnlySpan<ItemStack> stacks)
    {
        foreach (var stack in stacks)
            if (!inventory.Enough(stack))
                return false;
        return true;
    }

    /// <summary>Whether the player owns each of the stacks.</summary>
    /// <param name="inventory">The current player's inventory.</param>
    /// <param name="stacks">The stacks to look for.</param>
    /// <param name="checkForDuplicates">Set this if an item can be in the list twice. The amounts of equal stacks are then added up.</param>
    public static bool Enough(this Inventory inventory, IEnumerable<ItemStack> stacks, bool checkForDuplicates = false) =>
        (checkForDuplicates ? stacks.Group() : stacks).All(stack => inventory.Enough(stack));

    /// <summary>Whether <see cref="Inventory.items"/> contains the player's amounts of this stack type.</summary>
    internal static bool IsStoredInItems(StackType type) => type is StackType.Item or StackType.SpecialItem or StackType.Ticket or
        StackType.FarmDecor or StackType.CitySlotSkin or StackType.BlastExpendableItem or StackType.ExpeditionCommonItem;
}
