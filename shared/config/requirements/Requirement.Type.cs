namespace Corvane;

public sealed partial class Requirement
{
    /// <summary>The kinds of conditions. The method with the same or a similar name creates a requirement of each kind, and describes it.</summary>
    /// <remarks>The names are part of the keys of texts, so they must stay as they are.</remarks>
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
}
