namespace Corvane.Modules;

/// <summary>Gives stacks to the player. All rewards go through these methods.</summary>
public static class WalletAwards
{
    /// <summary>Gives all stacks. If <paramref name="checkStorage"/> is true and the barn is too full, throws an exception and gives none.</summary>
    public static void Award(this Inventory inventory, IEnumerable<ItemStack> stacks, bool checkStorage, TransactionInfo info)
    {
        // Enumerate only once, because each enumeration of a chest's contents can return other stacks.
        var awards = stacks.ToList();
        if (checkStorage && !inventory.EnoughStorageLimit(awards))
            throw new NotEnoughStorageException();
        foreach (var stack in awards)
            inventory.Award(stack, info);
    }

    public static void Award(this Inventory inventory, ItemStack stack, bool checkStorage, TransactionInfo info)
    {
        if (checkStorage && !inventory.EnoughStorageLimit(stack))
            throw new NotEnoughStorageException();
        inventory.Award(stack, info);
    }

    public static void Award(this Inventory inventory, ItemStack stack, TransactionInfo info)
    {
        if (stack.amount < 0)
            RequestBase.Fail($"Negative award {stack}");

        stack = inventory.Put(stack, info);
        // Items of an expedition aren't in the wallet: the expedition's progress contains them.
        if (stack.stackType != StackType.ExpeditionItem)
            inventory.Report(stack, info);
        inventory.collectedAwards?.Add(stack);
    }

    /// <summary>Makes sure that the player owns at least the given stacks, by giving what is missing.</summary>
    public static void GuaranteedEnough(this Inventory inventory, IEnumerable<ItemStack> stacks, TransactionInfo info)
    {
        foreach (var stack in stacks)
        {
            int count = inventory.Count(stack);
            if (count < stack.amount)
                inventory.Award(stack.WithAmount(stack.amount - count), info);
        }
    }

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

    /// <summary>Adds a stack to the part of the wallet that contains its type.</summary>
    /// <remarks>Does nothing for types that aren't in the wallet, such as decorations in the town: these are already built.</remarks>
    /// <returns>The stack that was added. Its amount can be smaller, because some items have a limit.</returns>
    static ItemStack Put(this Inventory inventory, ItemStack stack, TransactionInfo info)
    {
        switch (stack.stackType)
        {
            case StackType.Currency:
                inventory.currency[(CurrencyType)stack.index].Award(stack.amount, info);
                break;
            case StackType.Experience:
                if (!inventory.MaxLevelReached)
                    inventory.experience = WalletMath.Add(inventory.experience, stack.amount);
                break;
            case StackType.DropTable:
                for (int i = 0; i < stack.amount; i++)
                    inventory.pendingChests.Add(new() { chest = stack.dropTable, location = info.Location ?? default });
                break;
            case StackType.AvatarItem:
                inventory.avatars.Add(stack.itemId);
                break;
            case StackType.EventCostItem:
                inventory.eventCostItems[stack.eventCostItem!]!.Award(stack.amount, info);
                break;
            case StackType.ExpeditionPowerItem:
                inventory.PutPower(stack, info);
                break;
            case var type when WalletCounts.IsStoredInItems(type):
                stack = inventory.ClipToLimit(stack);
                inventory.items[stack.itemId] = WalletMath.Add(inventory.items[stack.itemId], stack.amount);
                if (type == StackType.Item)
                    inventory.storage = WalletMath.Add(inventory.storage, stack.amount);
                break;
        }
        return stack;
    }

    static ItemStack ClipToLimit(this Inventory inventory, ItemStack stack)
    {
        int limit = stack.Limit;
        bool hasLimit = limit > 0;
        int room = Math.Max(limit - inventory.items[stack.itemId], 0);
        return hasLimit && stack.amount > room ? stack.WithAmount(room) : stack;
    }

    /// <summary>Converts expedition food to energy and adds it to the wallet. Analytics get both: the energy here, and the food like all awards.</summary>
    static void PutPower(this Inventory inventory, ItemStack stack, TransactionInfo info)
    {
        var energy = ItemStack.ExpeditionEnergy(stack.PowerEnergy());
        inventory.currency[CurrencyType.ExpeditionEnergy].Award(energy.amount, info);
        inventory.Report(energy, info);
    }

    static void Report(this Inventory inventory, ItemStack stack, TransactionInfo info)
    {
        Module.DispatchServerEvent(new Inventory.Transaction(stack, info));
        AnalyticsEvent.Transaction(stack, info, inventory.Count(stack), TransactionType.Income).ServerTrack();
    }

    /// <summary>Returns the expedition energy that a stack of expedition food gives.</summary>
    internal static int PowerEnergy(this ItemStack stack) => WalletMath.Multiply(stack.amount, stack.powerItem!.energyAmount);
}
