namespace Corvane.Modules;

// Experience and level-ups. Experience doesn't raise the level by itself: the player claims new levels with a LevelUpRequest.
public sealed partial class Inventory
{
    public bool MaxLevelReached => level >= GlobalConfigs.Instance.maxLevel;

    /// <summary>The experience that the next level needs. At the highest level, the experience that this level has needed.</summary>
    public int MaxExperienceAtCurrentLevel => GlobalConfigs.Instance.MaxExperienceAtLevel(level);

    public bool AvailableLevelUp => LevelWithExperience > level;

    /// <summary>The level that the player can reach with the current experience. It can be several levels higher than now.</summary>
    public int LevelWithExperience
    {
        get
        {
            var config = GlobalConfigs.Instance;
            int reached = level;
            while (reached < config.maxLevel && experience >= config.GetNeedExp(level, reached + 1))
                reached++;
            return reached;
        }
    }

    /// <summary>Raises the player's level as far as the experience allows, and gives the rewards. Fails the request if no new level is reached.</summary>
    /// <returns>The rewards of all new levels, in order.</returns>
    public List<ItemStack> LevelUpdate()
    {
        if (!AvailableLevelUp)
            RequestBase.Fail("Level already achieved");

        int reached = LevelWithExperience;
        experience -= GlobalConfigs.Instance.GetNeedExp(level, reached);
        var awards = new List<ItemStack>();
        while (level < reached)
        {
            level++;
            awards.AddRange(GlobalConfigs.Instance.levels[level - 1].awards); // The first element is level 1.
            CheckStoreRewards(level);
        }
        AnalyticsEvent.LevelUp(level).ServerTrack();
        this.Award(awards.Group(), checkStorage: false, TransactionSource.LevelUp);
        DispatchServerEvent(new LevelUpEvent());
        return awards;
    }

    /// <summary>Unlocks the gifts that the player's app store gives at a level. The player collects them with <see cref="GetStoreAwards"/>.</summary>
    static void CheckStoreRewards(int reachedLevel)
    {
        var status = Status.InstanceReadonly;
        foreach (var (index, gift) in GlobalConfigs.Instance.storeRewards.Index())
            if (gift.level == reachedLevel && gift.store == status.store && gift.GameVersionAvailable(status.installVersion))
                Variables.Instance.storeRewardIndexes.Add(index);
    }
}
