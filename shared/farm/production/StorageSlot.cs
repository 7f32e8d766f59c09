namespace Corvane;

/// <summary>A place for one portion of feed.</summary>
[SharedSerializable]
public struct StorageSlot
{
    /// <summary>The portion that waits here; null when the place is free.</summary>
    public ItemStack[]? stack;

    public readonly bool isOccupied => stack != null;

    public readonly int CountItems => stack?.Where(item => item.stackType == StackType.Item).Sum(item => item.amount) ?? 0;
}
