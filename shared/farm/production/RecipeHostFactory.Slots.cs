using Corvane.Modules;

namespace Corvane;

// The slots of a factory's queue, in which recipes run and wait. A new factory has some, and players can buy more.
// The array "queue" also contains the products on the shelf. So it needs an entry for each slot, and one for each product for which the shelf has room.
public sealed partial class RecipeHostFactory
{
    /// <summary>The value of <see cref="buySlots"/> until the player buys a slot.</summary>
    const int NotCounted = -1;

    public override int BaseSlotCount => data.baseSlotCount;

    public override int MaxSlotCount => GlobalConfigs.Instance.factoryMaxSlots;

    /// <summary>The number of queue slots, without the room on the shelf.</summary>
    public override int slotCount
    {
        get
        {
            int storedSlots = queue.Length - GetUpgradedStorageCount();
            // Can be higher after an update of the game. The next request then adds the new slots to the queue.
            int configuredSlots = BaseSlotCount + Math.Max(buySlots, 0);
            return Math.Max(storedSlots, configuredSlots);
        }
    }

    /// <summary>The price of the next slot, or null if the price list has no more entries.</summary>
    public RecipesSlotData? NextSlotInfo => GlobalConfigs.Instance.factorySlotCosts.At(slotCount - BaseSlotCount);

    /// <summary>Buys one more queue slot.</summary>
    public override void UpgradeQueue()
    {
        int slots = slotCount;
        var next = NextSlotInfo;
        if (next == null || slots >= MaxSlotCount)
            Fail(QUEUE_SIZE_LIMIT);
        // Profiles from older versions of the game may contain additional slots that weren't counted.
        if (buySlots == NotCounted)
            buySlots = slots - BaseSlotCount;
        buySlots++;
        Inventory.Instance.Spend(next.cost, new TransactionInfo(TransactionSource.FactorySlotPurchase, id, buySlots));
        ResizeQueue(slots + 1, GetUpgradedStorageCount());
    }

    /// <summary>Adds free entries to the end of <see cref="queue"/> until it has enough. Never removes any.</summary>
    /// <param name="slots">The number of queue slots.</param>
    /// <param name="storage">The number of products for which the shelf has room.</param>
    public void ResizeQueue(int slots, int storage)
    {
        int entries = slots + storage;
        if (entries > queue.Length)
            Array.Resize(ref queue, entries);
    }
}
