namespace Corvane;

/// <summary>The rewarded video that lets the player continue a river race after a crash.</summary>
public class PlaneEventAdvertisementData : TLEEventAdvertisementData
{
    public class PlaneRewardAdsData : RewardAdsDataBase
    {
        /// <summary>An empty stack. The player gets no items for the video, but can continue the race.</summary>
        public override IEnumerable<ItemStack> Rewards => [ItemStack.None];
    }

    public PlaneRewardAdsData reward = new();

    public override RewardAdsDataBase GetRewardData() => reward;
}
