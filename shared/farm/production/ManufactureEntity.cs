using Corvane.Modules;

namespace Corvane;

/// <summary>The state of one feed mill. Items give points, and a portion of feed is finished at once when there are enough points.</summary>
/// <remarks>An exception refuses the player's request. The types of the exceptions must stay, because they determine which error the client gets.</remarks>
[SharedSerializable]
public sealed class ManufactureEntity
{
    public ItemId id { get; internal set; }

    /// <summary>The points from loaded items that count towards the next portion of feed.</summary>
    public int fill { get; internal set; }

    /// <summary>The slots for finished portions.</summary>
    public StorageSlot[] storage { get; internal set; } = [];

    public ManufactureData Data => GameData.Get<ManufactureData>(id, throwOnNotFound: true)!;

    internal ManufactureData.Manufacture Settings => Data.manufacture;

    public int CountFreeSlots() => storage.Count(slot => !slot.isOccupied);

    /// <summary>Returns the index of the first free slot, or -1 if all slots are full.</summary>
    public int GetFirstEmptyIndex() => Array.FindIndex(storage, slot => !slot.isOccupied);

    /// <summary>Gives the player the portion in a slot. The slot is free afterwards.</summary>
    /// <exception cref="InvalidOperationException">The slot is already free.</exception>
    public void Collect(int index)
    {
        if (storage.At(index).stack is not { } portion)
            throw new InvalidOperationException("empty slot");
        Inventory.Instance.Award(portion, checkStorage: true, CollectInfo(index));
        storage[index] = default;
    }

    /// <summary>Puts items into the mill. If their points complete portions of feed, these go into free slots.</summary>
    /// <param name="goods">The item. Its amount is ignored, because the settings contain the amount of one load.</param>
    /// <param name="loads">The number of loads, at least 1.</param>
    /// <exception cref="AssertionException">The mill doesn't accept the item.</exception>
    /// <exception cref="InvalidOperationException">There are too few free slots for the portions.</exception>
    internal void Load(ItemStack goods, int loads)
    {
        var settings = Settings;
        var load = FindLoad(settings, goods);
        long points = fill + (long)load.point * loads;
        var (portions, remainingPoints) = Math.DivRem(points, settings.capacity);
        if (CountFreeSlots() < portions)
            throw new InvalidOperationException("not enough free space");

        var price = load.item.WithAmount(WalletMath.Multiply(load.item.amount, loads));
        Inventory.Instance.Spend(price, new TransactionInfo(TransactionSource.ManufactureLoad, id));
        for (int i = 0; i < portions; i++)
            storage[GetFirstEmptyIndex()].stack = [.. settings.reward];
        fill = (int)remainingPoints;
    }

    /// <summary>Adapts the mill to the current configuration, except for the number of slots. Called whenever the mill was loaded.</summary>
    internal void Repair()
    {
        storage ??= [];
        fill = Math.Clamp(fill, 0, Settings.capacity - 1);
        RemoveInvalidPortions();
    }

    /// <summary>Removes portions that are empty or contain items that no longer exist.</summary>
    internal void RemoveInvalidPortions()
    {
        for (int i = 0; i < storage.Length; i++)
            if (storage[i].stack is { } portion && (portion.Length == 0 || DroppedContent.IsIn(portion)))
                storage[i] = default;
    }

    /// <summary>Adapts the number of slots to the configuration. The player receives the portions from removed slots.</summary>
    /// <remarks>This can change the player's wallet, so <see cref="Repair"/> doesn't do it. The client sends a request for it after the login.</remarks>
    internal void ResizeStorage()
    {
        int slots = Settings.slotCount;
        for (int i = slots; i < storage.Length; i++)
            if (storage[i].stack is { } portion)
                Inventory.Instance.Award(portion, checkStorage: false, CollectInfo(i));
        var resized = storage;
        Array.Resize(ref resized, slots);
        storage = resized;
    }

    /// <summary>Returns the amount and the points of one load of an item. Fails the request if the mill doesn't accept the item.</summary>
    static ManufactureData.IncomingStack FindLoad(ManufactureData.Manufacture settings, ItemStack goods)
    {
        // The operator == ignores the amounts.
        int index = Array.FindIndex(settings.incoming, load => load.item == goods);
        if (index < 0)
            RequestBase.Fail($"The feed mill doesn't accept {goods}");
        return settings.incoming[index];
    }

    static TransactionInfo CollectInfo(int slot) => new(TransactionSource.ManufactureReward, slot);
}
