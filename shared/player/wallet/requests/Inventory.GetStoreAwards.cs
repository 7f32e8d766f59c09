namespace Corvane.Modules;

public sealed partial class Inventory
{
    /// <summary>Collects the gifts of the player's store.</summary>
    public sealed class GetStoreAwards : Request<RewardsResponse>
    {
        protected override void Process(Inventory inventory, RewardsResponse response)
        {
            var waiting = Variables.Instance.storeRewardIndexes;
            if (waiting.Count == 0)
                Fail("No store rewards");

            var rewards = GlobalConfigs.Instance.storeRewards;
            var awards = waiting.SelectMany(index => rewards[index].awards).Group();
            inventory.Award(awards, checkStorage: false, TransactionSource.HuaweiInstallGift);
            waiting.Clear();
        }
    }
}
