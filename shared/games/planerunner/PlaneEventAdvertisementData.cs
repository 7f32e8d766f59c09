namespace Corvane;

/// <summary>The rewarded video that lets the player continue a river race after a crash.</summary>
public class PlaneEventAdvertisementData : TLEEventAdvertisementData
{
    public class PlaneRewardAdsData : RewardAdsDataBase
    {
        /// <summary>A single empty stack, because the player gets no items for the video. The reward is that the race continues.</summary>
        public override IEnumerable<ItemStack> Rewards => [ItemStack.None];
    }

    public PlaneRewardAdsData reward = new();

    public override RewardAdsDataBase GetRewardData() => reward;
}
