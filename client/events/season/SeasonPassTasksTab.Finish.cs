namespace Corvane.Gui.Events;

// Animates how new tasks replace the finished ones. SeasonPassTasksTab.cs has the lists of cards and everything else.
public sealed partial class SeasonPassTasksTab
{
    /// <summary>Lets the points of finished tasks fly to the progress bar, and replaces the tasks with new ones. The player already has the points.</summary>
    /// <param name="leaving">Cancelled when the player switches to another tab or closes the screen.</param>
    public async Task PlayFinishQuestsAnimation(SeasonPassProgress progress, CancellationToken leaving)
    {
        var longTermQuests = _longQuestsList.Elements.Select(card => card.data).OfType<SeasonPassQuestView.Data>();
        // Only one day's tasks are visible, but all days can have finished ones.
        var dailyQuests = _dailyQuests.SelectMany(day => day);
        using var finished = new SeasonPassFinishedQuests(longTermQuests.Concat(dailyQuests), () => IsLeft(leaving));
        await UpdateDailyQuests(progress, finished);
        if (!finished.IsLeft)
            await UpdateLongTermQuests(progress, finished);
    }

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

    async Task UpdateLongTermQuests(SeasonPassProgress progress, SeasonPassFinishedQuests finished)
    {
        QuestBaseData[] completed = [.. _longQuestsList.Elements.Where(card => finished.Contains(card.data)).Select(card => card.data!.questData)];
        await finished.Animate(_longQuestsList.Elements, LongRow);
        if (finished.IsLeft)
            return;
        if (completed.Length > 0)
            _longTermLastCompleted = completed;
        SetLongTermQuests(progress);
    }

    Task AnimateNew() => Task.WhenAll([.. _dailyQuestViews.Elements.Select(card => card.AnimateNew())]);
}
