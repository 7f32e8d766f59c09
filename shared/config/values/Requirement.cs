namespace Corvane;

/// <summary>
/// What still stands between the player and something. Requirements are made only while they are unmet, so no
/// requirement at all means "allowed", and a chain of them says what is missing.
/// </summary>
public class Requirement
{
    public enum Type
    {
        None = 0,
        Level = 1,
        Population = 2,
        Prosperity = 3,
        Limit = 4,
        Timestamp = 5,
        Fixed = 6,
        District = 7,
        Tutorial = 8,
        CityBuildingLevel = 9,
        QuestCanComplete = 10,
        Tale = 11,
        LevelOrTutorial = 12,
        NotPaying = 13,
        PromoState = 14,
        Paying = 15,
        StorageLevel = 16,
        Money = 17,
        UnbuildedCityBuilds = 18,
        UnbuildedFarms = 19,
        WaitAfterBuing = 20,
        WaitAfterMoneyBuing = 21,
        WaitAfterOfferTimeout = 22,
        QuestCompleted = 23,
        MiniGameRunnerStage = 24,
        Date = 25,
        SeasonPassPlayerTimeFromStart = 26,
        PromotionTimeFromStart = 27,
        Cash = 28,
        IntervalContainsTime = 29,
        HaveItem = 30,
        PromoSingleForEvent = 31,
        LockedOnEventSchedule = 32,
    }

    /// <summary>In a chain built one by one, the requirement that was added before this one.</summary>
    public Requirement? next;

    public readonly Type type;

    /// <summary>The kind's number: a level, a count, an item's id, seconds.</summary>
    public readonly int value;

    /// <summary>What the kind needs besides its number.</summary>
    public readonly object? target;

    public Requirement(Type type, int value, object? target = null)
    {
        this.type = type;
        this.value = value;
        this.target = target;
    }
}
