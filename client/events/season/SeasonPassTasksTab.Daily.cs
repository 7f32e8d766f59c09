namespace Corvane.Gui.Events;

// The daily tasks. If the player was away for some days, tasks of several days can wait. They are shown one day after the other.
public sealed partial class SeasonPassTasksTab
{
    readonly SimpleList<SeasonPassQuestView, SeasonPassQuestView.Data?> _dailyQuestViews = CreateList();

    /// <summary>The tasks of each day, the oldest day first. Only that one is visible until <see cref="UpdateDailyQuests"/> shows the others.</summary>
    SeasonPassQuestView.Data[][] _dailyQuests = [];

    /// <summary>The time at which new daily tasks come. Not set until the tab has shown the current ones.</summary>
    Timestamp _dailyUpdateTime;

    public UIComponent DailyRow => _dailyQuestViews.container;
    public TimeLabel DailyTimer { get; } = new("", Palette.Cocoa, 28);

    /// <summary>Whether a new day has begun since the tab has shown the daily tasks.</summary>
    bool AreDailyQuestsOutdated => _dailyUpdateTime is { IsNull: false, Passed: true };

    void SetDailyQuests(SeasonPassProgress progress)
    {
        _dailyQuests = [.. progress.dailyQuests.quests.GroupBy(state => state.day)
            .OrderBy(day => day.Key)
            .Select(day => day.Select(SeasonPassQuestView.Data.CreateDaily).OfType<SeasonPassQuestView.Data>().ToArray())];
        SetDailyQuestViews(progress, _dailyQuests.FirstOrDefault() ?? []);
        _dailyUpdateTime = progress.GetDailyQuestsUpdateTime(GameTime.timezone);
        DailyTimer.Localized(new LTimeLeft(_dailyUpdateTime, isShort: true));
    }

    /// <summary>Shows the tasks of one day. Each task keeps the position that it got at the start of the day, so finished tasks leave a gap.</summary>
    void SetDailyQuestViews(SeasonPassProgress progress, SeasonPassQuestView.Data[] quests)
    {
        var positions = Enumerable.Range(0, progress.data.dailyQuestsGeneratorData.maxQuests);
        _dailyQuestViews.SetData(positions.Select(position => Array.Find(quests, quest => quest.Index == position)));
    }

    /// <summary>Shows each day that has finished tasks, from the oldest to the newest, and then the current tasks.</summary>
    /// <remarks>For example, yesterday's cards fall. Today's follow, and fall, too, if they are finished. Otherwise, they only appear.</remarks>
    async Task UpdateDailyQuests(SeasonPassProgress progress, SeasonPassFinishedQuests finished)
    {
        var finishedDays = Array.FindAll(_dailyQuests, day => day.Any(finished.Contains));
        foreach (var day in finishedDays)
        {
            SetDailyQuestViews(progress, day);
            // The tasks of the first of these days are usually visible already.
            if (day != finishedDays[0])
                await AnimateNew();
            await finished.Animate(_dailyQuestViews.Elements);
            if (finished.IsLeft)
                return;
        }
        // The current tasks are new to the player, unless the loop has just shown them, or they were visible all the time.
        bool areNew = finishedDays is [.., var shown] ? shown != _dailyQuests.LastOrDefault() : _dailyQuests.Length > 1 || AreDailyQuestsOutdated;
        SetDailyQuests(progress);
        if (areNew)
            await AnimateNew();
    }

    Task AnimateNew() => Task.WhenAll([.. _dailyQuestViews.Elements.Select(card => card.AnimateNew())]);
}
