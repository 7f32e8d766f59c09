using Corvane.Modules;

namespace Corvane;

// The slots of a factory's queue. A new factory has some, and players can buy more. The room on the shelf isn't included: upgrades enlarge it.
public sealed partial class RecipeHostFactory
{
    public override int BaseSlotCount => data.baseSlotCount;

    public override int MaxSlotCount => GlobalConfigs.Instance.factoryMaxSlots;

    /// <summary>The number of queue slots. Includes new ones from an update of the game, which the next request adds to <see cref="queue"/>.</summary>
    public override int slotCount => Math.Max(queue.Length - GetUpgradedStorageCount(), BaseSlotCount + Math.Max(buySlots, 0));

    /// <summary>The price of the next slot, or null if the price list has no more entries.</summary>
    public RecipesSlotData? NextSlotInfo => GlobalConfigs.Instance.factorySlotCosts.At(slotCount - BaseSlotCount);

    public override void UpgradeQueue()
    {
        int slots = slotCount;
        var next = NextSlotInfo;
        if (next == null || slots >= MaxSlotCount)
            Fail(QUEUE_SIZE_LIMIT);
        // Profiles from older versions of the game may already have additional slots, but don't contain their number.
        if (buySlots == -1)
            buySlots = slots - BaseSlotCount;
        buySlots++;
        Inventory.Instance.Spend(next.cost, new TransactionInfo(TransactionSource.FactorySlotPurchase, id, buySlots));
        ResizeQueue(slots + 1, GetUpgradedStorageCount());
    }

    /// <summary>Adds free entries to the end of <see cref="queue"/> until it has enough for all slots. Never removes any.</summary>
    /// <param name="slots">The number of queue slots.</param>
    /// <param name="storage">The number of products for which the shelf has room.</param>
    public void ResizeQueue(int slots, int storage)
    {
        if (slots + storage > queue.Length)
            Array.Resize(ref queue, slots + storage);
    }
}
