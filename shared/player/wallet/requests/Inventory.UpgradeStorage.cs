/*
 * Charges the cost of the next storage level, then raises the level and announces the upgrade.
 */
namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>Enlarges the barn by one level. The player pays with coins and items.</summary>
    public sealed class UpgradeStorage : Request
    {
        protected override void Process(Inventory inventory)
        {
            var levels = GlobalConfigs.Instance.storage;
            int next = inventory.storageLevel + 1;
            // Levels are indexes into the array: with 5 entries, level 4 is the last, and a
            // request at level 4 fails.
            if (next >= levels.Length)
                Fail("Max storage level");

            inventory.Spend(levels[next].cost, new TransactionInfo(TransactionSource.StorageUpgrade, inventory.storageLevel));
            inventory.storageLevel = next;
            DispatchServerEvent(new UpgradeStorageEvent());
            CoreEventBehaviour.TrySimpleDispatch(CoreEventBuilderDayData.EventType.UpgradeStorage, ItemId.None, 1);
        }
    }
}
