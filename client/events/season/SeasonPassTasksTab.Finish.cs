using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

// Animates finished tasks. SeasonPassTasksTab.cs has the lists of cards and everything else.
public sealed partial class SeasonPassTasksTab
{
    /// <summary>The delay between the animations of two finished tasks, in seconds.</summary>
    const float Interval = .5f;

    /// <summary>Lets the points of finished tasks fly to the progress bar, and replaces the tasks with new ones. The player already has the points.</summary>
    /// <param name="leaving">Cancelled when the player switches to another tab or closes the screen.</param>
    public async Task PlayFinishQuestsAnimation(SeasonPassProgress progress, CancellationToken leaving)
    {
        // Only one day's tasks are visible, but all days can have finished ones.
        var shown = _longQuestsList.Elements.Select(card => card.data).OfType<SeasonPassQuestView.Data>().Concat(_dailyQuests.SelectMany(day => day));
        // The counters leave these points out until they have flown there.
        var flying = shown.Where(quest => quest.CanComplete).ToDictionary(quest => quest, quest => new FakeStack(quest.GetAwards()).Fly());
        try
        {
            await UpdateDailyQuests(progress, flying, leaving);
            if (!IsLeft(leaving))
                await UpdateLongTermQuests(progress, flying, leaving);
        }
        finally
        {
            // If the player has left, some points haven't flown. The counters must include them now.
            foreach (var points in flying.Values)
                points.Dispose();
        }
    }

    /// <summary>Shows each day that has finished tasks, from the oldest to the newest, and then the current tasks.</summary>
    /// <remarks>For example, yesterday's cards fall. Today's follow, and fall, too, if they are finished. Otherwise, they only appear.</remarks>
    /// <param name="flying">The points of each finished task.</param>
    async Task UpdateDailyQuests(SeasonPassProgress progress, Dictionary<SeasonPassQuestView.Data, FakeStack> flying, CancellationToken leaving)
    {
        var days = _dailyQuests;
        SeasonPassQuestView.Data[][] finished = [.. days.Where(day => day.Any(flying.ContainsKey))];
        bool hasNewDay = days.Length > 1 || _dailyUpdateTime.Passed;
        // The newest day is shown because of its finished tasks, so its other tasks have already appeared.
        bool isNewestFinished = finished.Length > 0 && finished[^1] == days[^1];
        foreach (var day in finished)
        {
            SetDailyQuestViews(day);
            if (day != finished[0])
                await AnimateNew();
            await AnimateComplete(_dailyQuestViews.Elements, flying, leaving);
            if (IsLeft(leaving))
                return;
        }
        SetDailyQuests(progress);
        if (hasNewDay && !isNewestFinished)
            await AnimateNew();
    }

    async Task UpdateLongTermQuests(SeasonPassProgress progress, Dictionary<SeasonPassQuestView.Data, FakeStack> flying, CancellationToken leaving)
    {
        SeasonPassQuestView[] done = [.. _longQuestsList.Elements.Where(card => card.data is { } quest && flying.ContainsKey(quest))];
        QuestBaseData[] completed = [.. done.Select(card => card.data!.questData)];
        await AnimateComplete(done, flying, leaving, LongRow);
        if (IsLeft(leaving))
            return;
        if (completed.Length > 0)
            _longTermLastCompleted = completed;
        SetLongTermQuests(progress);
    }

    /// <summary>Animates finished tasks. Each animation starts a short time after the previous one has started.</summary>
    /// <param name="cards">The cards of a list. Those of unfinished tasks are skipped.</param>
    /// <param name="scroll">The view that scrolls to each card before its animation, or null.</param>
    async Task AnimateComplete(
        IEnumerable<SeasonPassQuestView> cards, Dictionary<SeasonPassQuestView.Data, FakeStack> flying, CancellationToken leaving, ScrollView? scroll = null)
    {
        var animations = new List<Task>();
        foreach (var card in cards)
        {
            if (card.data is not { } quest || !flying.TryGetValue(quest, out var points))
                continue;
            if (animations.Count > 0)
                await Wait.RealSeconds(Interval);
            if (scroll != null && !IsLeft(leaving))
                await GUIUtils.CenterScrollOnAsync(scroll, card.Rect, .25f);
            if (IsLeft(leaving))
                break;
            animations.Add(card.AnimateComplete(points));
        }
        await Task.WhenAll(animations);
    }

    Task AnimateNew() => Task.WhenAll([.. _dailyQuestViews.Elements.Select(card => card.AnimateNew())]);
}
