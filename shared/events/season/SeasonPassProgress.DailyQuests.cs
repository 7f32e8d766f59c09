using Corvane.Modules;

namespace Corvane;

// When new daily quests of the season can start, and whether there are some to complete. SeasonPassDailyQuests stores and starts them.
public sealed partial class SeasonPassProgress
{
    /// <summary>Whether the task of a daily quest is done, so that the player can get the reward.</summary>
    public bool CanCompleteDailyQuests => RunningDailyQuests.Any(state => Quests.InstanceReadonly.CanComplete(state.id));

    /// <summary>The daily quests that are still running. Empty after the season's end, because other quests may have got their ids.</summary>
    IReadOnlyList<SeasonPassDailyQuests.QuestState> RunningDailyQuests => completed ? [] : dailyQuests.quests;

    /// <summary>Whether there are more quests than for one day, or any of an earlier day, which <see cref="FinishReadyQuests"/> removes.</summary>
    bool HasOutdatedDailyQuests => RunningDailyQuests.Count > data.dailyQuestsGeneratorData.maxQuests
        || RunningDailyQuests.Any(state => state.day != dailyQuests.day);

    /// <summary>The day of the newest quests, in days since 1970. 0 if a wrong clock has stored a day in the future.</summary>
    int LastDailyQuestsDay => GameTime.CorrectPastDay(dailyQuests.day);

    /// <summary>Returns whether a new day has begun that has no daily quests yet.</summary>
    /// <param name="timezone">The offset of the device's time zone from UTC.</param>
    public bool CanUpdateDailyQuests(Duration timezone) => LastDailyQuestsDay < GameTime.CurrentDay(timezone.ClampTimezone());

    /// <summary>Returns the time at which the next day begins, with new daily quests.</summary>
    /// <param name="timezone">The offset of the device's time zone from UTC.</param>
    public Timestamp GetDailyQuestsUpdateTime(Duration timezone) => Timestamp.DayStart(LastDailyQuestsDay + 1, timezone.ClampTimezone());
}
