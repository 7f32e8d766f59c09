namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>What waits for the player from their store, without what the content no longer has.</summary>
    public static ItemStack[] StoreGifts
    {
        get
        {
            var gifts = GlobalConfigs.Instance.storeRewards;
            return [.. Variables.InstanceReadonly.storeRewardIndexes.Where(index => index >= 0 && index < gifts.Length).SelectMany(index => gifts[index].awards).Group()];
        }
    }

    /// <summary>Collects the gifts of the player's store.</summary>
    public sealed class GetStoreAwards : Request<RewardsResponse>
    {
        protected override void Process(Inventory inventory, RewardsResponse response)
        {
            var waiting = Variables.Instance.storeRewardIndexes;
            if (waiting.Count == 0)
                Fail("No store rewards");

            inventory.Award(StoreGifts, checkStorage: false, TransactionSource.HuaweiInstallGift);
            waiting.Clear();
        }
    }
}
