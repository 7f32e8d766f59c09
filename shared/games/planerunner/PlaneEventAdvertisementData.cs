namespace Corvane;

/// <summary>The video that continues a race after a crash.</summary>
public class PlaneEventAdvertisementData : TLEEventAdvertisementData
{
    public class PlaneRewardAdsData : RewardAdsDataBase
    {
        /// <summary>To fly on is the reward, so there is nothing to award.</summary>
        public override IEnumerable<ItemStack> Rewards => [ItemStack.None];
    }

    public PlaneRewardAdsData reward = new();

    public override RewardAdsDataBase GetRewardData() => reward;
}
