namespace Corvane.Modules;

// Experience and level-ups.
public sealed partial class Inventory
{
    public bool MaxLevelReached => level >= GlobalConfigs.Instance.levels.Length;

    public int MaxExperienceAtCurrentLevel => GlobalConfigs.Instance.MaxExperienceAtLevel(level);

    public bool AvailableLevelUp => experience >= MaxExperienceAtCurrentLevel && !MaxLevelReached;

    /// <summary>The level that the player can reach with the current experience.</summary>
    public int LevelWithExperience
    {
        get
        {
            var config = GlobalConfigs.Instance;
            int reached = level;
            int left = experience;
            while (reached < config.levels.Length && left >= config.MaxExperienceAtLevel(reached))
            {
                left -= config.MaxExperienceAtLevel(reached);
                reached++;
            }
            return reached;
        }
    }

    /// <summary>Raises the player's level as far as the experience allows, and gives the rewards.</summary>
    /// <returns>The rewards of all new levels, in order.</returns>
    public List<ItemStack> LevelUpdate()
    {
        int reached = LevelWithExperience;
        if (reached == level)
            RequestBase.Fail("Level already achieved");

        var awards = new List<ItemStack>();
        while (level < reached)
        {
            experience -= MaxExperienceAtCurrentLevel;
            level++;
            GlobalConfigs.Instance.GetLevelData(level, out var data);
            awards.AddRange(data.awards);
            CheckStoreRewards(level);
        }
        AnalyticsEvent.LevelUp(level).ServerTrack();
        this.Award(awards.Group(), checkStorage: false, TransactionSource.LevelUp);
        DispatchServerEvent(new LevelUpEvent());
        return awards;
    }

    /// <summary>Unlocks the rewards that the player's app store gives at this level. The player collects them with <see cref="GetStoreAwards"/>.</summary>
    /// <remarks><see cref="Variables"/> contains them until then.</remarks>
    static void CheckStoreRewards(int level)
    {
        var status = Status.InstanceReadonly;
        var rewards = GlobalConfigs.Instance.storeRewards;
        for (int i = 0; i < rewards.Length; i++)
            if (rewards[i].level == level && rewards[i].store == status.store &&
                rewards[i].GameVersionAvailable(status.installVersion))
                Variables.Instance.storeRewardIndexes.Add(i);
    }
}
