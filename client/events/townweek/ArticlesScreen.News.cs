using Corvane.Gui.Spending;
using Corvane.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

public sealed partial class ArticlesScreen
{
    /// <summary>Locked while the player is receiving awards, even if the newspaper closes. If it opens again, its news wait until then.</summary>
    readonly NestedLock _giving = new();

    /// <summary>Shows what has changed since the player last opened the newspaper. Each opening has its own instance.</summary>
    /// <remarks>Each change is stored as seen before it is shown. If the newspaper closes early, the next opening continues with the following one.</remarks>
    /// <param name="today">The index of the day's article. At the end of the day, the newspaper closes.</param>
    sealed class News(ArticlesScreen screen, int today)
    {
        readonly NestedLock _running = new();

        static StorageData Seen => StorageData.Data;

        /// <summary>False as soon as the newspaper has closed, even if it is open again, and after the end of the week.</summary>
        bool IsStillOpen => screen._news == this && screen is { opened: true, IsDestroyed: false } && screen._promoBehaviour.IsOpen;

        // Valid only while IsStillOpen is true.
        CoreEventPromoProgress Week => screen._promoBehaviour.Progress!;
        ArticleProgress Article => Week.GetArticleProgress(today)!;
        ArticlesStageView Column => screen.StagesList[today];

        /// <summary>Shows the changes one after the other. Called whenever the newspaper becomes the top screen. Does nothing while it is running.</summary>
        public async Task Run()
        {
            if (_running.Locked)
                return;
            using var busy = _running.Lock();
            Func<Task>[] steps =
            [
                WaitForEarlierAwards,
                TurnPage,
                WaitUntilOnTop,
                CoreEventTutorial.TryStartMain,
                () => CoreEventTutorial.TryStartAwards(Article),
                Pause,
                ShowPoints,
                () => Week.CanTakeReward ? TakeAwards() : ShowGoldenPoints()
            ];
            foreach (var step in steps)
                if (IsStillOpen)
                    await step();
        }

        /// <summary>Gives the player time to look at the newspaper before something changes.</summary>
        static Task Pause() => Wait.RealSeconds(.5f).AsTask();

        Task WaitForEarlierAwards() => Await.While(() => screen._giving.Locked);

        /// <summary>Waits until no other screen covers the newspaper, because the tutorials point at its articles.</summary>
        Task WaitUntilOnTop() => Await.While(() => IsStillOpen && (!screen.active || ScreenController.Instance.InTransition));

        /// <summary>If a new day has begun since the newspaper was last open, replaces the old article with today's.</summary>
        async Task TurnPage()
        {
            int last = Seen.LastArticleIndex;
            Seen.LastArticleIndex = today;
            if (last >= today)
                return;
            Seen.SetPoints(0, awards: 0);
            Seen.LastDoneState = false;
            await Pause();
            if (IsStillOpen)
                await Task.WhenAll(screen.StagesList[last].SwitchToReady(), Column.SwitchToCurrent());
        }

        /// <summary>Animates new points of today's article. If all its awards are reached, it then gets a stamp.</summary>
        async Task ShowPoints()
        {
            var article = Article;
            var column = Column;
            Seen.SetPoints(article.points, article.awardIndex);
            await column.ShowPoints(article);
            if (!IsStillOpen)
                return;
            Seen.LastDoneState = column.IsDone;
            column.SetDone(animate: true);
        }

        /// <summary>Gives the player all available awards and shows them, even if the newspaper closes meanwhile.</summary>
        async Task TakeAwards()
        {
            using (screen._giving.Lock())
            using (AutoScreenSystem.Lock())
            {
                // Copied, because the request clears the lists.
                ItemStack[] articleAwards = [.. Week.ArticleAwards], globalAwards = [.. Week.GlobalAwards];
                await new Promotions.SummarizeCoreEventAwards();
                await ShowAwards(articleAwards);
                if (IsStillOpen)
                    await ShowGoldenPoints();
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
        async Task ShowGoldenPoints()
        {
            int points = Week.GlobalProgress.points, earned = points - Seen.LastGlobalPoints;
            Seen.SetGlobalPoints(points, Week.GlobalProgress.awardIndex);
            if (earned > 0 && Week.Data.goldAwardItem is { } point)
                await screen._paper.GoldenPoints.Receive(ItemStack.SpecialItem(point, earned), Column);
            await screen._paper.GoldenPoints.Advance(points);
        }
    }
}
