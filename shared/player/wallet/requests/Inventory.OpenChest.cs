/*
 * Takes one waiting chest off the player's list and awards its drop, even if the barn has no room
 * for it.
 */
namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>Opens the oldest waiting chest of the given kind.</summary>
    public sealed class OpenChestRequest : Request<RewardsResponse>
    {
        public PendingChestData? chestData;

        protected override void Process(Inventory inventory, RewardsResponse response)
        {
            var chest = chestData?.chest;
            int index = inventory.pendingChests.FindIndex(pending => Equals(pending.chest, chest));
            // The null check matters even when an index was found, because a null chest equals a
            // pending entry whose chest is null.
            if (chest == null || index < 0)
                Fail("No such chest");

            inventory.pendingChests.RemoveAt(index);
            var info = new TransactionInfo(TransactionSource.ChestOpen, chest!.itemId, customLocation: chestData!.location);
            inventory.Award(chest.Drop(), checkStorage: false, info);
        }
    }
}
