namespace Corvane;

/// <summary>The placement of the rewarded video that speeds up a cargo ship.</summary>
public class CargoportAdvertisementData : AdvertisementDataBase
{
    public class CargoportRewardAdsData : RewardAdsDataBase
    {
        /// <summary>Always an empty stack, because the video ends a ship's journey instead of giving items.</summary>
        public override IEnumerable<ItemStack> Rewards => [ItemStack.None];
    }

    public CargoportRewardAdsData rewardData = new();

    public override Type ProgressType => typeof(CargoportAdvertisementProgress);

    public override RewardAdsDataBase GetRewardData() => rewardData;
}
