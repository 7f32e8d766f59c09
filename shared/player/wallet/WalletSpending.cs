namespace Corvane.Modules;

/// <summary>Takes stacks from the player. All payments go through these methods.</summary>
/// <remarks>
/// An item that is used up stays in <see cref="Inventory.items"/> with the amount 0, which shows that the player has had it. Methods with
/// <c>needClearItem</c> can remove it instead. That is for items of an event that has ended, which no list should contain any more.
/// </remarks>
public static class WalletSpending
{
    /// <summary>Takes a stack from the player. The request fails if the player owns less.</summary>
    public static void Spend(this Inventory inventory, ItemStack stack, TransactionInfo info, bool needClearItem = false)
    {
        if (stack.amount < 0)
            RequestBase.Fail($"Negative cost {stack}");

        inventory.Take(stack);
        if (needClearItem)
            inventory.ClearUsedUp(stack);
        // Items of an expedition aren't in the wallet: the expedition's progress contains them.
        if (stack.stackType == StackType.ExpeditionItem)
            return;
        AnalyticsEvent.Transaction(stack, info, inventory.Count(stack), TransactionType.Outcome).ServerTrack();
        Module.DispatchServerEvent(new Inventory.ItemSpentEvent(stack, info.source == TransactionSource.ItemSell));
    }

    /// <summary>Takes all stacks from the player. If one is missing, the request fails, which also undoes the other payments.</summary>
    public static void Spend(this Inventory inventory, IEnumerable<ItemStack> stacks, TransactionInfo info)
    {
        foreach (var stack in stacks)
            inventory.Spend(stack, info);
    }

    /// <summary>Takes the whole amount that the player owns of the stack's item or currency. The amount of the stack is ignored.</summary>
    /// <returns>Whether the player owned any of it.</returns>
    public static bool SpendAll(this Inventory inventory, ItemStack stack, TransactionInfo info, bool needClearItem = false)
    {
        var all = inventory.CountItemStack(stack);
        if (all.amount < 1)
            return false;
        inventory.Spend(all, info, needClearItem);
        return true;
    }

    /// <summary>Takes the whole amounts that the player owns of the stacks' items and currencies. The amounts of the stacks are ignored.</summary>
    public static void SpendAll(this Inventory inventory, IEnumerable<ItemStack> stacks, TransactionInfo info, bool needClearItem = false)
    {
        foreach (var stack in stacks)
        {
            bool hadAny = inventory.SpendAll(stack, info, needClearItem);
            if (!hadAny && needClearItem)
                inventory.ClearUsedUp(stack);
        }
    }

    /// <summary>Takes diamonds from the player. The request fails if the player owns less.</summary>
    /// <param name="needClearItem">Has no effect, because diamonds aren't an item.</param>
    public static void SpendCash(this Inventory inventory, int amount, TransactionInfo info, bool needClearItem = false) =>
        inventory.Spend(ItemStack.Cash(amount), info, needClearItem);

    /// <summary>Removes a stack from the part of the wallet that contains its type.</summary>
    static void Take(this Inventory inventory, ItemStack stack)
    {
        switch (stack.stackType)
        {
            case StackType.Currency:
                inventory.currency[(CurrencyType)stack.index].Spend(stack.amount);
                break;
            case StackType.AvatarItem:
                inventory.avatars.Remove(stack.itemId);
                break;
            case StackType.EventCostItem:
                inventory.eventCostItems[stack.eventCostItem!]!.Spend(stack.amount);
                break;
            case StackType.ExpeditionPowerItem:
                // Expedition food became energy when the player received it.
                inventory.currency[CurrencyType.ExpeditionEnergy].Spend(stack.PowerEnergy());
                break;
            case StackType.ExpeditionItem:
                ExpeditionUtils.SpendExpeditionItem(stack.expeditionItemNode!, stack.amount);
                break;
            case var type when WalletCounts.IsStoredInItems(type):
                inventory.TakeItem(stack);
                break;
            default:
                // Nobody can pay with the other types, such as experience, whatever the amount.
                throw new NotEnoughResourcesException(stack);
        }
    }

    static void TakeItem(this Inventory inventory, ItemStack stack)
    {
        int left = inventory.items[stack.itemId] - stack.amount;
        if (left < 0)
            throw new NotEnoughResourcesException(stack);

        inventory.items[stack.itemId] = left;
        if (stack.stackType == StackType.Item)
            inventory.storage -= stack.amount;
    }

    /// <summary>Removes an item from <see cref="Inventory.items"/> if its amount is 0.</summary>
    static void ClearUsedUp(this Inventory inventory, ItemStack stack)
    {
        if (WalletCounts.IsStoredInItems(stack.stackType) && inventory.Count(stack) == 0)
            inventory.items.Remove(GameData.Get<GameItem>(stack.itemId, throwOnNotFound: true)!);
    }
}
