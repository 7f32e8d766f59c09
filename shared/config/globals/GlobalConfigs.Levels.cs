namespace Corvane;

// The levels of the player, with the experience that they need, and the levels of the barn.
public partial class GlobalConfigs
{
    /// <summary>The player levels, each with the experience that it needs after the one before. The first element is level 1.</summary>
    /// <remarks>To look up a level, use <see cref="GetLevelData"/>.</remarks>
    public LevelData[] levels = [];

    /// <summary>The prosperity of a town without any buildings.</summary>
    public int basePlayerProsperity = 1;

    /// <summary>The barn levels. The first element is the barn of a new player.</summary>
    public StorageLevelData[] storage = [];

    public int maxLevel => levels.Length;

    /// <summary>The experience needed to get from the second-highest to the highest level.</summary>
    public int maxLevelExperience => levels[^1].needExp;

    /// <summary>Gets the data of a player level.</summary>
    /// <param name="level">The level. Levels below 1, which only damaged profiles can have, are treated like level 1.</param>
    /// <param name="data">The data. Above the highest level, it has no awards and needs no experience, so that callers can use it without a check.</param>
    /// <returns>False if the level is above the highest one.</returns>
    public bool GetLevelData(int level, out LevelData data)
    {
        bool exists = levels.Length > 0 && level <= levels.Length;
        data = exists ? levels[Math.Max(level - 1, 0)] : new LevelData { awards = [] };
        return exists;
    }

    /// <summary>Returns the experience needed to get from one level to another.</summary>
    public int GetNeedExp(int fromLevel, int toLevel)
    {
        int sum = 0;
        for (int level = fromLevel + 1; level <= toLevel; level++)
            sum += GetLevelData(level, out var data) ? data.needExp : 0;
        return sum;
    }

    /// <summary>Returns the experience needed to get from this level to the next. At the highest level, returns <see cref="maxLevelExperience"/>.</summary>
    public int MaxExperienceAtLevel(int level) => GetLevelData(level + 1, out var next) ? next.needExp : maxLevelExperience;
}
