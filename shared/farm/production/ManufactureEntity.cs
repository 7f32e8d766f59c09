using Corvane.Modules;

namespace Corvane;

/// <summary>One feed mill. It has no timer: every full load of points is a portion at once.</summary>
[SharedSerializable]
public sealed class ManufactureEntity
{
    public ItemId id { get; internal set; }

    /// <summary>Points loaded that don't make a portion yet.</summary>
    public int fill { get; internal set; }

    public StorageSlot[] storage { get; internal set; } = [];

    public ManufactureData Data => GameData.Get<ManufactureData>(id, throwOnNotFound: true)!;

    internal ManufactureData.Manufacture Settings => Data.manufacture;

    public int CountFreeSlots() => storage.Count(slot => !slot.isOccupied);

    /// <summary>-1 when none is free.</summary>
    public int GetFirstEmptyIndex() => Array.FindIndex(storage, slot => !slot.isOccupied);

    /// <summary>Empties one slot into the wallet.</summary>
    public void Collect(int index)
    {
        if (storage.At(index).stack is not { } portion)
            throw new InvalidOperationException("empty slot");
        Inventory.Instance.Award(portion, checkStorage: true, Reward(index));
        storage[index] = default;
    }

    internal void Load(ItemStack goods, int loads)
    {
        var settings = Settings;
        int accepted = Array.FindIndex(settings.incoming, entry => entry.item == goods);
        if (accepted < 0)
            RequestBase.Fail($"Not accepted: {goods}");
        var (item, points) = (settings.incoming[accepted].item, settings.incoming[accepted].point);

        long total = fill + (long)points * loads;
        long portions = total / settings.capacity;
        if (CountFreeSlots() < portions)
            throw new InvalidOperationException("not enough free space");
        Inventory.Instance.Spend(item.WithAmount(WalletMath.Multiply(item.amount, loads)),
            new TransactionInfo(TransactionSource.ManufactureLoad, id));
        for (; portions > 0; portions--)
            storage[GetFirstEmptyIndex()].stack = [.. settings.reward];
        fill = (int)(total % settings.capacity);
    }

    /// <summary>Frees the places of nothing, and of feed that the content no longer has. Where a portion has become smaller, no more lies in the mill than before the next one.</summary>
    internal void FitContent()
    {
        storage ??= [];
        fill = Math.Clamp(fill, 0, Settings.capacity - 1);
        for (int i = 0; i < storage.Length; i++)
            if (storage[i].stack is { } portion && (portion.Length == 0 || DroppedContent.IsIn(portion)))
                storage[i] = default;
    }

    internal void FitStorage()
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
