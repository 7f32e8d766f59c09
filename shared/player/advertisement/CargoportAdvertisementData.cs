namespace Corvane;

/// <summary>The video that speeds up a cargo ship.</summary>
public class CargoportAdvertisementData : AdvertisementDataBase
{
    public class CargoportRewardAdsData : RewardAdsDataBase
    {
        /// <summary>The speed-up is the reward, so there is nothing to award.</summary>
        public override IEnumerable<ItemStack> Rewards => [ItemStack.None];
    }

    public CargoportRewardAdsData rewardData = new();

    public override Type ProgressType => typeof(CargoportAdvertisementProgress);

    public override RewardAdsDataBase GetRewardData() => rewardData;
}
