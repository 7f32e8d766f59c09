namespace Corvane.Gui.Events;

// The daily tasks. If the player was away for some days, tasks of several days can wait. They are shown one day after the other.
public sealed partial class SeasonPassTasksTab
{
    readonly SimpleList<SeasonPassQuestView, SeasonPassQuestView.Data?> _dailyQuestViews = CreateList();

    /// <summary>The daily tasks as they were last shown, grouped by day, the oldest first. Only that one is visible until the animation goes on.</summary>
    SeasonPassQuestView.Data[][] _dailyQuests = [];

    /// <summary>The time at which new daily tasks come. Not set until the tab has shown the current ones.</summary>
    Timestamp _dailyUpdateTime;

    public UIComponent DailyRow => _dailyQuestViews.container;
    public TimeLabel DailyTimer { get; } = new("", Palette.Cocoa, 28);

    void SetDailyQuests(SeasonPassProgress progress)
    {
        _dailyQuests = [.. progress.dailyQuests.quests.GroupBy(state => state.day)
            .OrderBy(day => day.Key)
            .Select(day => day.Select(SeasonPassQuestView.Data.CreateDaily).OfType<SeasonPassQuestView.Data>().ToArray())];
        SetDailyQuestViews(progress, _dailyQuests.FirstOrDefault() ?? []);
        _dailyUpdateTime = progress.GetDailyQuestsUpdateTime(GameTime.timezone);
        DailyTimer.Localized(new LTimeLeft(_dailyUpdateTime, isShort: true));
    }

    /// <summary>Shows the daily tasks of one day. Each task keeps its position, so finished tasks leave a gap.</summary>
    void SetDailyQuestViews(SeasonPassProgress progress, SeasonPassQuestView.Data[] quests) => _dailyQuestViews.SetData(
        Enumerable.Range(0, progress.data.dailyQuestsGeneratorData.maxQuests).Select(slot => Array.Find(quests, quest => quest.Index == slot)));

    /// <summary>Shows each day that has finished tasks, from the oldest to the newest, and then the current tasks.</summary>
    /// <remarks>For example, yesterday's cards fall. Today's follow, and fall, too, if they are finished. Otherwise, they only appear.</remarks>
    async Task UpdateDailyQuests(SeasonPassProgress progress, SeasonPassFinishedQuests finished)
    {
        var days = _dailyQuests;
        int newest = days.Length - 1;
        int[] finishedDays = [.. Enumerable.Range(0, days.Length).Where(day => days[day].Any(finished.Contains))];
        foreach (int day in finishedDays)
        {
            SetDailyQuestViews(progress, days[day]);
            // The tasks of the first of these days are usually visible already.
            if (day != finishedDays[0])
                await AnimateNew();
            await finished.Animate(_dailyQuestViews.Elements);
            if (finished.IsLeft)
                return;
        }
        // The current tasks are new to the player, unless the loop has just shown them, or they were visible all the time.
        bool areNew = finishedDays.Length > 0 ? finishedDays[^1] != newest : newest > 0 || _dailyUpdateTime.Passed;
        SetDailyQuests(progress);
        if (areNew)
            await AnimateNew();
    }

    Task AnimateNew() => Task.WhenAll([.. _dailyQuestViews.Elements.Select(card => card.AnimateNew())]);
}
