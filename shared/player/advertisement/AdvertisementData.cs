using Corvane.Modules;

namespace Corvane;

/// <summary>A placement of a rewarded video whose reward depends on the player's level.</summary>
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

    public override Requirement? GetRequirement() => Requirement.Level(minLevel, CompareType.GreaterOrEqual);

    /// <summary>Returns the reward for the player's level, or null if the level is too low for any reward.</summary>
    public override RewardAdsDataBase? GetRewardData() =>
        levels.Where(row => row.level <= Inventory.InstanceReadonly.level).MaxBy(row => row.level);
}
