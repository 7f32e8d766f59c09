using Corvane.Modules;

namespace Corvane;

/// <summary>The state of one feed mill. Items give points, and a portion of feed is finished at once when there are enough points.</summary>
[SharedSerializable]
public sealed class ManufactureEntity
{
    public ItemId id { get; internal set; }

    /// <summary>The points from loaded items that count towards the next portion of feed.</summary>
    public int fill { get; internal set; }

    public StorageSlot[] storage { get; internal set; } = [];

    public ManufactureData Data => GameData.Get<ManufactureData>(id, throwOnNotFound: true)!;

    internal ManufactureData.Manufacture Settings => Data.manufacture;

    public int CountFreeSlots() => storage.Count(slot => !slot.isOccupied);

    /// <summary>Returns the index of the first free slot, or -1 if all slots are full.</summary>
    public int GetFirstEmptyIndex() => Array.FindIndex(storage, slot => !slot.isOccupied);

    /// <summary>Gives the player the portion in a slot. The slot is free afterwards.</summary>
    public void Collect(int index)
    {
        if (storage.At(index).stack is not { } portion)
            throw new InvalidOperationException("empty slot");
        Inventory.Instance.Award(portion, checkStorage: true, Reward(index));
        storage[index] = default;
    }

    /// <summary>Puts items into the mill. If their points complete portions of feed, these go into free slots.</summary>
    /// <param name="goods">The item.</param>
    /// <param name="loads">The number of loads, at least 1. The settings contain the amount of one load.</param>
    internal void Load(ItemStack goods, int loads)
    {
        var settings = Settings;
        int index = Array.FindIndex(settings.incoming, entry => entry.item == goods);
        if (index < 0)
            RequestBase.Fail($"The feed mill doesn't accept {goods}");
        var accepted = settings.incoming[index];

        long total = fill + (long)accepted.point * loads;
        long portions = total / settings.capacity;
        if (CountFreeSlots() < portions)
            throw new InvalidOperationException("not enough free space");
        Inventory.Instance.Spend(accepted.item.WithAmount(WalletMath.Multiply(accepted.item.amount, loads)),
            new TransactionInfo(TransactionSource.ManufactureLoad, id));
        for (int i = 0; i < portions; i++)
            storage[GetFirstEmptyIndex()].stack = [.. settings.reward];
        fill = (int)(total % settings.capacity);
    }

    /// <summary>
    /// Adapts the mill to the current configuration: removes portions whose items no longer exist, and limits
    /// <see cref="fill"/> to less than one portion.
    /// </summary>
    internal void RemoveInvalidPortions()
    {
        storage ??= [];
        fill = Math.Clamp(fill, 0, Settings.capacity - 1);
        for (int i = 0; i < storage.Length; i++)
            if (storage[i].stack is { } portion && (portion.Length == 0 || DroppedContent.IsIn(portion)))
                storage[i] = default;
    }

    /// <summary>Adapts the number of slots to the configuration. The player receives the portions from removed slots.</summary>
    internal void ResizeStorage()
    {
        int slots = Settings.slotCount;
        for (int i = slots; i < storage.Length; i++)
            if (storage[i].stack is { } portion)
                Inventory.Instance.Award(portion, checkStorage: false, Reward(i));
        if (storage.Length != slots)
            storage = [.. storage.Take(slots), .. new StorageSlot[Math.Max(slots - storage.Length, 0)]];
    }

    static TransactionInfo Reward(int slot) => new(TransactionSource.ManufactureReward, slot);
}
