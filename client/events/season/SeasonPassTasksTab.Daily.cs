namespace Corvane.Gui.Events;

// The daily tasks. The row shows those of one day. If several days have finished tasks, these days are shown and animated one after the other.
public sealed partial class SeasonPassTasksTab
{
    readonly SimpleList<SeasonPassQuestView, SeasonPassQuestView.Data?> _dailyQuestViews = CreateList();

    /// <summary>The tasks of each day, the oldest day first. The profile forgets finished tasks, but here they stay until the tab has animated them.</summary>
    SeasonPassQuestView.Data[][] _dailyQuests = [];

    /// <summary>The time at which new daily tasks come. Never, until the tab has shown the daily tasks for the first time.</summary>
    Timestamp _dailyUpdateTime = Timestamp.Maximum;

    public UIComponent DailyRow => _dailyQuestViews.container;
    public TimeLabel DailyTimer { get; } = new("", Palette.Cocoa, 28);

    bool AreDailyQuestsOutdated => _dailyUpdateTime.Passed;

    /// <summary>Updates the tasks of all days, and shows those of the oldest day.</summary>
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

    /// <summary>Animates the finished tasks of each day, from the oldest day to the newest, and then shows the current tasks.</summary>
    /// <remarks>For example, if the player finishes a task on Monday and looks at it on Tuesday, it falls from the row, and Tuesday's tasks appear.</remarks>
    async Task UpdateDailyQuests(SeasonPassProgress progress, SeasonPassFinishedQuests finished)
    {
        var finishedDays = Array.FindAll(_dailyQuests, day => day.Any(finished.Contains));
        foreach (var day in finishedDays)
        {
            SetDailyQuestViews(progress, day);
            // The row has usually shown the first of these days until now.
            if (day != finishedDays[0])
                await AnimateNew();
            await finished.Animate(_dailyQuestViews.Elements);
            // The player has left the tab, which shows the current tasks when it is opened again.
            if (finished.IsLeft)
                return;
        }
        bool isNewestDayVisible = finishedDays.Length > 0
            // The row now shows the last of these days.
            ? finishedDays[^1] == _dailyQuests[^1]
            // The row still shows the oldest day, and new tasks may have come since.
            : _dailyQuests.Length <= 1 && !AreDailyQuestsOutdated;
        SetDailyQuests(progress);
        if (!isNewestDayVisible)
            await AnimateNew();
    }

    /// <summary>Animates how the visible cards drop into their places, as new tasks do.</summary>
    Task AnimateNew() => Task.WhenAll([.. _dailyQuestViews.Elements.Select(card => card.AnimateNew())]);
}
