using Corvane.Modules;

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

    public override Type ProgressType => typeof(AdvertisementProgress);

    public override Requirement? GetRequirement() => Inventory.InstanceReadonly.level < minLevel
        ? new Requirement(Requirement.Type.Level, minLevel, CompareType.GreaterOrEqual)
        : null;

    /// <summary>Of the rewards that the player's level reaches, the one for the lowest level.</summary>
    public override RewardAdsDataBase? GetRewardData()
    {
        int level = Inventory.InstanceReadonly.level;
        return levels.Where(data => data.level <= level).Reverse().MinBy(data => data.level);
    }
}
