using Corvane.Events;
using Corvane.Gui.Spending;
using Corvane.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

public sealed partial class ArticlesScreen
{
    /// <summary>Locked while the player is receiving awards, even if the newspaper closes. If it opens again, its news wait until then.</summary>
    readonly NestedLock _giving = new();

    /// <summary>What has changed since the player last opened the newspaper. Each opening has its own instance.</summary>
    /// <remarks>
    /// The newspaper opens without the changes (<see cref="ShowLastSeen"/>). <see cref="Run"/> then animates them one after the other. Each one is stored as
    /// seen before it is shown, so if the newspaper closes early, the next opening continues with the following one.
    /// </remarks>
    sealed class News(ArticlesScreen screen, Timestamp weekStart)
    {
        readonly NestedLock _running = new();

        /// <summary>The points and the article that the player saw last.</summary>
        static StorageData Seen => StorageData.Data;

        /// <summary>Contains the numbers of awards that the player saw as reached.</summary>
        static CoreEventPromoBehaviour.StorageData SeenAwards => CoreEventPromoBehaviour.StorageData.Data;

        /// <summary>False if the newspaper was closed since this instance was created, even if it is open again, or if the week is gone.</summary>
        bool IsStillOpen => screen._news == this && !screen.IsDestroyed && screen.opened && screen.Week?.StartTime == weekStart;

        /// <summary>Shows the newspaper as the player saw it last.</summary>
        public void ShowLastSeen(CoreEventPromoProgress week)
        {
            screen._goldenPoints.Show(Seen.LastGlobalPoints, SeenAwards.lastGoldenAwardIndex);
            foreach (var stage in screen.StagesList)
                stage.Show();
            var today = screen.StagesList[week.CurrentArticleIndex];
            var open = screen.StagesList[Math.Min(Seen.LastArticleIndex, week.CurrentArticleIndex)];
            if (open != today)
            {
                // A new day has begun since then. TurnPage replaces the old article with today's.
                today.ShowSoon();
                open.ShowCurrent();
            }
            open.StageBar!.Show(Seen.LastPoints, SeenAwards.lastAwardIndex);
            if (Seen.LastDoneState)
                open.SetDone(animate: false);
        }

        /// <summary>Shows the changes. Called when the newspaper opens, and when a screen above it closes. Does nothing if it is already running.</summary>
        public async Task Run()
        {
            if (_running.Locked)
                return;
            using var busy = _running.Lock();
            await Await.While(() => screen._giving.Locked);
            if (IsStillOpen && screen._promoBehaviour.IsOpen && screen.Week is { } week)
                await ShowChanges(week, screen.StagesList[week.CurrentArticleIndex]);
        }

        /// <param name="today">The column of today's article.</param>
        async Task ShowChanges(CoreEventPromoProgress week, ArticlesStageView today)
        {
            await TurnPage(week, today);
            // Tutorials can't start during a transition.
            await Await.While(() => IsStillOpen && ScreenController.Instance.InTransition);
            // If another screen covers the newspaper, Run is called again when that screen closes.
            if (!IsStillOpen || !screen.active)
                return;
            await CoreEventTutorial.TryStartMain();
            // The week may have ended during the tutorial.
            if (week.GetCurrentArticleProgress() is not { } article)
                return;
            await CoreEventTutorial.TryStartAwards(article);
            await Wait.RealSeconds(.5f);
            if (IsStillOpen)
                await ShowPoints(article, today);
            if (!IsStillOpen)
                return;
            ShowStamp(today, isDone: article.awardIndex >= week.CurrentDayData!.Awards.Length);
            // If the week is over, its last page gives the awards.
            if (week is { CanTakeReward: true, NeedSummarize: false })
                await TakeAwards(week, today);
            else
                await ShowGoldenPoints(week, today);
        }

        /// <summary>If a new day has begun since the newspaper was last open, animates the change from the old article to today's.</summary>
        async Task TurnPage(CoreEventPromoProgress week, ArticlesStageView today)
        {
            int last = Seen.LastArticleIndex;
            Seen.LastArticleIndex = week.CurrentArticleIndex;
            if (last >= week.CurrentArticleIndex)
                return;
            (Seen.LastPoints, SeenAwards.lastAwardIndex) = (0, 0);
            Seen.LastDoneState = false;
            await Wait.RealSeconds(.5f);
            if (IsStillOpen)
                await Task.WhenAll(screen.StagesList[last].SwitchToReady(), today.SwitchToCurrent());
        }

        static Task ShowPoints(ArticleProgress article, ArticlesStageView today)
        {
            (Seen.LastPoints, SeenAwards.lastAwardIndex) = (article.points, article.awardIndex);
            today.ShowPoints();
            return today.StageBar?.Advance(article.points) ?? Task.CompletedTask;
        }

        /// <summary>Shows a stamp on today's article if all its awards are reached. The stamp is animated only the first time.</summary>
        static void ShowStamp(ArticlesStageView today, bool isDone)
        {
            bool wasDone = Seen.LastDoneState;
            Seen.LastDoneState = isDone;
            today.SetDone(animate: !wasDone);
        }

        /// <summary>Gives the player all available awards and shows them, even if the newspaper closes meanwhile.</summary>
        async Task TakeAwards(CoreEventPromoProgress week, ArticlesStageView today)
        {
            using (screen._giving.Lock())
            using (AutoScreenSystem.Lock())
            {
                // Copied, because the request clears the lists.
                ItemStack[] articleAwards = [.. week.ArticleAwards], globalAwards = [.. week.GlobalAwards];
                await new Promotions.SummarizeCoreEventAwards();
                await ShowAwards(articleAwards);
                if (IsStillOpen)
                    await ShowGoldenPoints(week, today);
                await ShowAwards(globalAwards);
            }
            // Opens the chests among the awards.
            if (!screen.IsDestroyed)
                AutoScreenSystem.TryShowScreens().Forget();
        }

        async Task ShowAwards(ItemStack[] awards)
        {
            if (awards.Length > 0 && !screen.IsDestroyed)
                await ScreenController.Screen<SuccessBuyScreen>().Show((IEnumerable<ItemStack>)awards).WaitForClose();
        }

        /// <summary>Animates new golden points, which fly from today's article to the progress of the whole week.</summary>
        async Task ShowGoldenPoints(CoreEventPromoProgress week, ArticlesStageView today)
        {
            int points = week.GlobalProgress.points, earned = points - Seen.LastGlobalPoints;
            (Seen.LastGlobalPoints, SeenAwards.lastGoldenAwardIndex) = (points, week.GlobalProgress.awardIndex);
            if (earned > 0 && week.Data.goldAwardItem is { } point)
                await screen._goldenPoints.Receive(ItemStack.SpecialItem(point, earned), today);
            await screen._goldenPoints.Advance(points);
        }
    }
}
