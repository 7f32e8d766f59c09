namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>The gifts from the player's app store that the player can collect now.</summary>
    public static ItemStack[] StoreGifts
    {
        get
        {
            var gifts = GlobalConfigs.Instance.storeRewards;
            return [.. Variables.InstanceReadonly.storeRewardIndexes
                .Where(index => index >= 0 && index < gifts.Length)
                .SelectMany(index => gifts[index].awards)
                .Group()];
        }
    }

    /// <summary>Gives the player all waiting gifts from the app store.</summary>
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
