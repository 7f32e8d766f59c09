namespace Corvane.Modules;

/// <summary>Gives stacks to the player. All rewards go through these methods. Chests are stored unopened, and open automatically later.</summary>
/// <remarks>
/// <c>checkStorage</c> is true for goods that must fit into the barn, such as harvests and the rewards of orders. Most other rewards can overfill it.
/// </remarks>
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

    /// <inheritdoc cref="Award(Inventory, IEnumerable{ItemStack}, bool, TransactionInfo)"/>
    public static void Award(this Inventory inventory, ItemStack stack, bool checkStorage, TransactionInfo info) =>
        inventory.Award([stack], checkStorage, info);

    /// <summary>Gives a stack, even if the barn is full.</summary>
    public static void Award(this Inventory inventory, ItemStack stack, TransactionInfo info)
    {
        if (stack.amount < 0)
            RequestBase.Fail($"Negative award {stack}");

        // An item's limit can reduce the amount, even to 0. Everything below reports the reduced amount.
        var received = inventory.Put(stack, info);
        // Items of an expedition aren't in the wallet: the expedition's progress contains them.
        if (received.stackType != StackType.ExpeditionItem)
            inventory.Report(received, info);
        inventory.collectedAwards?.Add(received);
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

    /// <summary>Gives a simulated player what is missing for a price. Does nothing for real players.</summary>
    public static void EnsureSimulatedPlayerHas(this Inventory inventory, IEnumerable<ItemStack> price)
    {
        if (Profile.current is TestProfile)
            inventory.GuaranteedEnough(price, TransactionSource.Cheat);
    }

    /// <summary>Returns the expedition energy that a stack of expedition food gives.</summary>
    internal static int PowerEnergy(this ItemStack stack) => WalletMath.Multiply(stack.amount, stack.powerItem!.energyAmount);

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
                return inventory.PutItem(stack);
        }
        return stack;
    }

    /// <summary>Adds as much of an item as its limit allows. Returns the stack that was added.</summary>
    static ItemStack PutItem(this Inventory inventory, ItemStack stack)
    {
        int owned = inventory.items[stack.itemId];
        int limit = stack.Limit;
        int room = limit > 0 ? Math.Max(limit - owned, 0) : int.MaxValue; // 0 means that there is no limit.
        if (stack.amount > room)
            stack = stack.WithAmount(room);

        inventory.items[stack.itemId] = WalletMath.Add(owned, stack.amount);
        if (stack.stackType == StackType.Item)
            inventory.storage = WalletMath.Add(inventory.storage, stack.amount);
        return stack;
    }

    /// <summary>Converts expedition food to energy and adds it to the wallet. Analytics get both: the energy here, and the food like all awards.</summary>
    static void PutPower(this Inventory inventory, ItemStack stack, TransactionInfo info)
    {
        var energy = ItemStack.ExpeditionEnergy(stack.PowerEnergy());
        inventory.currency[CurrencyType.ExpeditionEnergy].Award(energy.amount, info);
        inventory.Report(energy, info);
    }

    /// <summary>Tells other modules and analytics about a stack that the player has received.</summary>
    static void Report(this Inventory inventory, ItemStack stack, TransactionInfo info)
    {
        Module.DispatchServerEvent(new Inventory.Transaction(stack, info));
        AnalyticsEvent.Transaction(stack, info, inventory.Count(stack), TransactionType.Income).ServerTrack();
    }
}
