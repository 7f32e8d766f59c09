namespace Corvane.Gui.Events;

// The daily tasks. The row shows those of one day. If several days have finished tasks, these days are shown and animated one after the other.
public sealed partial class SeasonPassTasksTab
{
    readonly SimpleList<SeasonPassQuestView, SeasonPassQuestView.Data?> _dailyQuestViews = CreateList();

    /// <summary>The tasks of each day, the oldest day first. They stay here when the server completes them, so that the tab can still animate them.</summary>
    SeasonPassQuestView.Data[][] _dailyQuests = [];

    /// <summary>The time at which new daily tasks come. Not set until the tab has shown the daily tasks.</summary>
    Timestamp _dailyUpdateTime;

    public UIComponent DailyRow => _dailyQuestViews.container;
    public TimeLabel DailyTimer { get; } = new("", Palette.Cocoa, 28);

    /// <summary>Whether a new day has begun since the tab has shown the daily tasks.</summary>
    bool AreDailyQuestsOutdated => _dailyUpdateTime is { IsNull: false, Passed: true };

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
    async Task UpdateDailyQuests(SeasonPassProgress progress, SeasonPassFinishedQuests finished)
    {
        var finishedDays = Array.FindAll(_dailyQuests, day => day.Any(finished.Contains));
        // These two depend on the old tasks, which SetDailyQuests replaces at the end.
        bool isVisibleDayOver = _dailyQuests.Length > 1 || AreDailyQuestsOutdated;
        bool endsWithNewestDay = _dailyQuests.Length > 0 && _dailyQuests[^1].Any(finished.Contains);
        foreach (var (index, day) in finishedDays.Index())
        {
            SetDailyQuestViews(progress, day);
            // The first of these days needs no animation, because it is usually visible already.
            if (index > 0)
                await AnimateNew();
            await finished.Animate(_dailyQuestViews.Elements);
            if (finished.IsLeft)
                return;
        }
        SetDailyQuests(progress);
        // If the animations ended with the newest day, its other tasks are already visible.
        if (isVisibleDayOver && !endsWithNewestDay)
            await AnimateNew();
    }

    Task AnimateNew() => Task.WhenAll([.. _dailyQuestViews.Elements.Select(card => card.AnimateNew())]);
}
