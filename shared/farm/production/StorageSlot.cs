namespace Corvane;

/// <summary>A slot in a feed mill, for one finished portion of feed.</summary>
[SharedSerializable]
public struct StorageSlot
{
    /// <summary>The feed in the slot, or null if the slot is free.</summary>
    public ItemStack[]? stack;

    public readonly bool isOccupied => stack != null;

    public readonly int CountItems => stack?.Where(item => item.stackType == StackType.Item).Sum(item => item.amount) ?? 0;
}
