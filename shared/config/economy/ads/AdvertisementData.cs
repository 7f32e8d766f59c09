namespace Corvane;

/// <summary>A video whose reward depends on the player's level.</summary>
public class AdvertisementData : AdvertisementDataBase
{
    public class LevelAdsData : RewardAdsDataBase
    {
        public int level;
        public ItemStack[] rewards = [];

        public override IEnumerable<ItemStack> Rewards => rewards;
    }

    public int minLevel = 1;
    public LevelAdsData[] levels = [];

    public override RewardAdsDataBase? GetRewardData() => throw new NotImplementedException();
}
