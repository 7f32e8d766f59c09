namespace Corvane;

public sealed partial class Requirement
{
    /// <summary>The kinds of conditions, sorted by what they are about. The methods in Requirement.Factories.cs create a requirement of each kind.</summary>
    /// <remarks>The names are part of the keys of texts, so they must not change. The numbers have no meaning. A new kind gets the next free one.</remarks>
    public enum Type
    {
        None = 0,

        // Kinds without a condition. They are always unmet, and created only when something isn't possible.

        /// <summary>The player already owns as many copies as allowed, or the object isn't for sale.</summary>
        Limit = 4,

        /// <summary>The requirement contains a text that tells the player the reason.</summary>
        Fixed = 6,

        // The player

        Level = 1,
        Tutorial = 8,

        /// <summary>The player has either reached a level or finished a tutorial.</summary>
        LevelOrTutorial = 12,

        /// <summary>All tasks of a quest are done, or the quest is completed.</summary>
        QuestCanComplete = 10,

        QuestCompleted = 23,

        /// <summary>The player has completed a tale.</summary>
        Tale = 11,

        /// <summary>The player has a certain number of coins.</summary>
        Money = 17,

        /// <summary>The player has a certain number of diamonds.</summary>
        Cash = 28,

        /// <summary>The player owns an item or, in other requirements of this kind, doesn't own it.</summary>
        HaveItem = 30,

        // The town and the farm

        Population = 2,
        Prosperity = 3,

        /// <summary>A district of the town is unlocked.</summary>
        District = 7,

        CityBuildingLevel = 9,

        /// <summary>The level of the barn lies in a certain range.</summary>
        StorageLevel = 16,

        /// <summary>The player may build or upgrade a certain number of buildings in the town now, whatever they cost.</summary>
        UnbuildedCityBuilds = 18,

        /// <summary>The player may buy a certain number of different objects in the farm's shop now, whatever they cost.</summary>
        UnbuildedFarms = 19,

        // Payments with real money

        Paying = 15,
        NotPaying = 13,

        /// <summary>Some time has passed since the player's last purchase in a certain bank.</summary>
        WaitAfterBuing = 20,

        /// <summary>Some time has passed since the player's last purchase that contained coins.</summary>
        WaitAfterMoneyBuing = 21,

        // Dates

        /// <summary>A time has passed. The player sees how long that still takes.</summary>
        Timestamp = 5,

        /// <summary>A time has passed or, if it is a deadline, hasn't passed yet.</summary>
        Date = 25,

        /// <summary>A time lies in a period, such as the days after the player's last payment.</summary>
        IntervalContainsTime = 29,

        // Promotions, events and seasons

        /// <summary>Other promotions are in a certain state, such as completed, or none of them is.</summary>
        PromoState = 14,

        /// <summary>Some time has passed since a promotion ended.</summary>
        WaitAfterOfferTimeout = 22,

        /// <summary>A promotion is running, and started long enough ago, but not too long.</summary>
        PromotionTimeFromStart = 27,

        /// <summary>A season is running, and the player joined it long enough ago.</summary>
        SeasonPassPlayerTimeFromStart = 26,

        /// <summary>The number of award stages that the player has reached in the river race is outside a certain range.</summary>
        MiniGameRunnerStage = 24,

        /// <summary>No offer for an event has started yet during the event's current run.</summary>
        PromoSingleForEvent = 31,

        /// <summary>The next run of an event doesn't overlap with a run of another event.</summary>
        LockedOnEventSchedule = 32,
    }
}
