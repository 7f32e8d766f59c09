using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

public sealed partial class ArticlesScreen
{
    /// <summary>Animates the changes since the player last opened the newspaper, and gives the new awards. Each opening has its own instance.</summary>
    /// <remarks>Each step first stores what it is going to show. If the newspaper closes early, the next opening continues with the other steps.</remarks>
    sealed class News(ArticlesScreen screen)
    {
        readonly NestedLock _running = new();

        static StorageData Seen => StorageData.Data;

        /// <summary>Runs all steps. Called when the newspaper opens, and when a screen above it closes. Does nothing if they are already running.</summary>
        public async Task Run()
        {
            if (_running.Locked)
                return;
            using var busy = _running.Lock();
            // If the newspaper was closed while the player was receiving awards, the earlier instance is still showing them.
            while (screen._giving.Locked)
                await 0f;
            if (screen.Week is not { } week || !IsCurrent(week) || !screen._promoBehaviour.IsOpen)
                return;
            var today = screen._stages[week.CurrentArticleIndex];
            await TurnPage(week, today);
            var article = await PlayTutorials(week);
            await ShowPoints(week, article, today);
            // If the week is over, its last page gives the awards.
            if (week is { CanTakeReward: true, NeedSummarize: false })
                await TakeAwards(week, today);
            else
                await ShowGlobalPoints(week, today);
        }

        /// <summary>Returns whether the newspaper hasn't been closed or reopened since this instance was created, and the same town week still runs.</summary>
        bool IsCurrent(CoreEventPromoProgress week) =>
            screen._news == this && !screen.IsDestroyed && screen.opened && screen.Week is { } now && now.StartTime == week.StartTime;

        /// <summary>Ends <see cref="Run"/> with an exception, which isn't logged, unless the condition is true. Called after each wait.</summary>
        static void ContinueIf(bool condition)
        {
            if (!condition)
                throw new OperationCanceledException("The newspaper is closed or covered.");
        }

        /// <summary>If a new day has begun since the newspaper was last open, animates the change from the old article to today's.</summary>
        async Task TurnPage(CoreEventPromoProgress week, ArticlesStageView today)
        {
            int last = Seen.LastArticleIndex;
            Seen.LastArticleIndex = week.CurrentArticleIndex;
            if (last >= week.CurrentArticleIndex)
                return;
            Seen.SetArticle(points: 0, awards: 0);
            Seen.LastDoneState = false;
            await Wait.RealSeconds(.5f);
            ContinueIf(IsCurrent(week));
            await Task.WhenAll(screen._stages[last].SwitchToReady(), today.SwitchToCurrent());
        }

        /// <summary>Explains the newspaper to players who see it for the first time. Returns today's article.</summary>
        async Task<ArticleProgress> PlayTutorials(CoreEventPromoProgress week)
        {
            // Tutorials can't start during a transition.
            while (ScreenController.Instance.InTransition)
                await 0f;
            // If another screen covers the newspaper, the steps run again when that screen closes.
            ContinueIf(screen.active && IsCurrent(week));
            await CoreEventTutorial.TryStartMain();
            var article = week.GetCurrentArticleProgress() ?? throw new OperationCanceledException("The town week is over.");
            await CoreEventTutorial.TryStartAwards(article);
            return article;
        }

        /// <summary>Animates the new points of today's article. If they complete the article, it gets a stamp.</summary>
        async Task ShowPoints(CoreEventPromoProgress week, ArticleProgress article, ArticlesStageView today)
        {
            await Wait.RealSeconds(.5f);
            ContinueIf(IsCurrent(week));
            Seen.SetArticle(article.points, article.awardIndex);
            today.ShowPoints();
            if (today.StageBar is { } bar)
                await bar.Advance(article.points);
            ContinueIf(IsCurrent(week));
            today.SetDone(animate: !Seen.LastDoneState);
            Seen.LastDoneState = article.awardIndex >= week.CurrentDayData!.Awards.Length;
        }

        /// <summary>Gives the player all available awards and shows them, even if the newspaper closes meanwhile. Then opens the chests among them.</summary>
        async Task TakeAwards(CoreEventPromoProgress week, ArticlesStageView today)
        {
            using (screen._giving.Lock())
            using (AutoScreenSystem.Lock())
            {
                // Copied, because the request clears the lists.
                ItemStack[] articleAwards = [.. week.ArticleAwards], globalAwards = [.. week.GlobalAwards];
                await new Promotions.SummarizeCoreEventAwards();
                await ShowAwards(articleAwards);
                if (IsCurrent(week))
                    await ShowGlobalPoints(week, today);
                await ShowAwards(globalAwards);
            }
            if (!screen.IsDestroyed)
                AutoScreenSystem.TryShowScreens().Forget();
        }

        async Task ShowAwards(ItemStack[] awards)
        {
            if (awards.Length > 0 && !screen.IsDestroyed)
                await ScreenController.Screen<SuccessBuyScreen>().Show((IEnumerable<ItemStack>)awards).WaitForClose();
        }

        /// <summary>Animates how new golden points fly from the article to the progress bar of the whole week.</summary>
        async Task ShowGlobalPoints(CoreEventPromoProgress week, ArticlesStageView today)
        {
            int points = week.GlobalProgress.points, earned = points - Seen.LastGlobalPoints;
            Seen.SetGlobal(points, week.GlobalProgress.awardIndex);
            var target = screen._frontPage;
            if (earned > 0 && week.Data.goldAwardItem is { } sheet)
            {
                DropSystem.Fly([ItemStack.SpecialItem(sheet, earned)], today.Rect.ScreenAt(.5f, .3f), target.Rect.ScreenAt(.5f, .5f), screen);
                await Wait.RealSeconds(DropSystem.GetDropTime(1));
                DropSystem.GetPunchTween(target.Object);
            }
            screen._globalPoints.Text = $"{points}";
            await screen.GlobalProgressBar.Advance(points);
        }
    }
}
