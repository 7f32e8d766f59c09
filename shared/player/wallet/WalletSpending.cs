namespace Corvane.Modules;

/// <summary>Takes stacks from the player. All payments go through these methods.</summary>
public static class WalletSpending
{
    /// <summary>Takes a stack from the player.</summary>
    /// <param name="inventory">The player's wallet.</param>
    /// <param name="stack">The stack to take. The request fails if the player owns less.</param>
    /// <param name="info">The reason, for analytics.</param>
    /// <param name="needClearItem">Whether to remove the item from <see cref="Inventory.items"/> when its amount becomes 0.</param>
    public static void Spend(this Inventory inventory, ItemStack stack, TransactionInfo info, bool needClearItem = false)
    {
        if (stack.amount < 0)
            RequestBase.Fail($"Negative cost {stack}");

        inventory.Take(stack, needClearItem);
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

    /// <inheritdoc cref="SpendAll(Inventory, ItemStack, TransactionInfo, bool)"/>
    public static void SpendAll(this Inventory inventory, IEnumerable<ItemStack> stacks, TransactionInfo info,
        bool needClearItem = false)
    {
        foreach (var stack in stacks)
        {
            bool hadAny = inventory.SpendAll(stack, info, needClearItem);
            // An item that was spent without needClearItem is still in the collection, with the amount 0.
            if (!hadAny && needClearItem && stack.itemId != ItemId.None)
                inventory.items.Remove(GameData.Get<GameItem>(stack.itemId, throwOnNotFound: true)!);
        }
    }

    public static void SpendCash(this Inventory inventory, int amount, TransactionInfo info, bool needClearItem = false) =>
        inventory.Spend(ItemStack.Cash(amount), info, needClearItem);

    static void Take(this Inventory inventory, ItemStack stack, bool needClearItem)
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
                inventory.currency[CurrencyType.ExpeditionEnergy].Spend(stack.PowerEnergy());
                break;
            case StackType.ExpeditionItem:
                ExpeditionUtils.SpendExpeditionItem(stack.expeditionItemNode!, stack.amount);
                break;
            case var type when WalletCounts.IsStoredInItems(type):
                inventory.TakeFromItems(stack, needClearItem);
                break;
            default:
                throw new NotEnoughResourcesException(stack);
        }
    }

    static void TakeFromItems(this Inventory inventory, ItemStack stack, bool needClearItem)
    {
        var item = GameData.Get<GameItem>(stack.itemId, throwOnNotFound: true)!;
        int left = inventory.items[item] - stack.amount;
        if (left < 0)
            throw new NotEnoughResourcesException(stack);

        if (needClearItem && left < 1)
            inventory.items.Remove(item);
        else
            inventory.items[item] = left;
        if (stack.stackType == StackType.Item)
            inventory.storage -= stack.amount;
    }
}
