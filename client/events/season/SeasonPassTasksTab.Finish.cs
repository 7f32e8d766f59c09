using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

// Animates finished tasks. SeasonPassTasksTab.cs has the lists of cards and everything else.
public sealed partial class SeasonPassTasksTab
{
    /// <summary>The finished tasks that the tab still shows. Only one day's tasks are visible, but all days can have finished ones.</summary>
    IEnumerable<SeasonPassQuestView.Data> FinishedTasks => _longQuestsList.Elements.Select(card => card.data).OfType<SeasonPassQuestView.Data>()
        .Concat(_dailyQuests.SelectMany(day => day)).Where(quest => quest.CanComplete);

    /// <summary>Animates the finished tasks, and replaces them with new ones. The season has already given their points.</summary>
    /// <param name="leaving">Cancelled when the player switches to another tab or closes the screen.</param>
    public async Task PlayFinishQuestsAnimation(SeasonPassProgress progress, CancellationToken leaving)
    {
        using var animation = new FinishAnimation(this, progress, leaving);
        await animation.Play();
    }

    /// <summary>Lets the points of finished tasks fly to the progress bar, task by task.</summary>
    /// <remarks>The counters leave these points out as soon as an instance is created. Disposing it adds points that haven't flown.</remarks>
    sealed class FinishAnimation(SeasonPassTasksTab tab, SeasonPassProgress season, CancellationToken leaving) : IDisposable
    {
        /// <summary>The delay between the animations of two finished tasks, in seconds.</summary>
        const float Interval = .5f;

        /// <summary>The points of each finished task. The player has them already, but the counters leave them out until they have flown there.</summary>
        readonly Dictionary<SeasonPassQuestView.Data, FakeStack> _flying =
            tab.FinishedTasks.ToDictionary(quest => quest, quest => new FakeStack(quest.GetAwards()).Fly());

        bool IsLeft => tab.IsLeft(leaving);

        public async Task Play()
        {
            await ShowDailyTasks();
            if (!IsLeft)
                await ShowLongTermTasks();
        }

        public void Dispose()
        {
            foreach (var awards in _flying.Values)
                awards.Dispose();
        }

        /// <summary>Shows each day that has finished tasks, from the oldest to the newest, and then the current tasks.</summary>
        /// <remarks>For example, yesterday's cards fall. Today's follow, and fall, too, if they are finished. Otherwise, they only appear.</remarks>
        async Task ShowDailyTasks()
        {
            var days = tab._dailyQuests;
            bool hasNewDay = days.Length > 1 || tab._dailyUpdateTime.Passed;
            SeasonPassQuestView.Data[]? shown = null;
            foreach (var day in days.Where(day => day.Any(_flying.ContainsKey)))
            {
                tab.SetDailyQuestViews(day);
                if (shown != null)
                    await AnimateNew();
                await AnimateComplete(tab._dailyQuestViews.Elements);
                if (IsLeft)
                    return;
                shown = day;
            }
            bool isNewestShown = shown != null && shown == days[^1];
            tab.SetDailyQuests(season);
            if (hasNewDay && !isNewestShown)
                await AnimateNew();
        }

        async Task ShowLongTermTasks()
        {
            SeasonPassQuestView[] done = [.. tab._longQuestsList.Elements.Where(card => card.data is { } quest && _flying.ContainsKey(quest))];
            QuestBaseData[] completed = [.. done.Select(card => card.data!.questData)];
            await AnimateComplete(done, tab.LongRow);
            if (IsLeft)
                return;
            if (completed.Length > 0)
                tab._longTermLastCompleted = completed;
            tab.SetLongTermQuests(season);
        }

        /// <summary>Animates finished tasks. Each animation starts a short time after the previous one has started.</summary>
        /// <param name="cards">The cards of a list. Those of unfinished tasks are skipped.</param>
        /// <param name="scroll">The view that scrolls to each card before its animation, or null.</param>
        async Task AnimateComplete(IEnumerable<SeasonPassQuestView> cards, ScrollView? scroll = null)
        {
            var shown = new List<Task>();
            foreach (var card in cards)
            {
                if (card.data is not { } quest || !_flying.TryGetValue(quest, out var awards))
                    continue;
                if (shown.Count > 0)
                    await Wait.RealSeconds(Interval);
                if (scroll != null && !IsLeft)
                    await GUIUtils.CenterScrollOnAsync(scroll, card.Rect, .25f);
                if (IsLeft)
                    break;
                shown.Add(card.AnimateComplete(awards));
            }
            await Task.WhenAll(shown);
        }

        Task AnimateNew() => Task.WhenAll([.. tab._dailyQuestViews.Elements.Select(card => card.AnimateNew())]);
    }
}
