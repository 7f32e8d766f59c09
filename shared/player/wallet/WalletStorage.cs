namespace Corvane.Modules;

/// <summary>Extension methods that check whether the barn has room. Only stacks of the type Item are stored in the barn.</summary>
public static class WalletStorage
{
    /// <summary>Whether the barn has room for all items in the list together. Always true if the list contains nothing for the barn.</summary>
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

    /// <inheritdoc cref="EnoughStorageLimit(Inventory, IEnumerable{ItemStack})"/>
    public static bool EnoughStorageLimit(this Inventory inventory, ItemStack stack) =>
        stack.stackType != StackType.Item || inventory.EnoughStorageLimit(stack.amount);

    /// <summary>Whether the barn has room for this number of items.</summary>
    public static bool EnoughStorageLimit(this Inventory inventory, int count) =>
        inventory.storageLimit >= (long)inventory.storage + count;
}
