using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

public sealed partial class ArticlesScreen
{
    /// <summary>Animates the changes since the player last opened the newspaper, one after another, and gives the player the new awards.</summary>
    /// <remarks>
    /// Each opening of the newspaper has its own instance. What the player has seen is stored step by step, so if the newspaper closes early,
    /// the next opening continues with the remaining changes.
    /// </remarks>
    sealed class News(ArticlesScreen screen)
    {
        readonly NestedLock _showing = new();

        static StorageData Seen => StorageData.Data;

        /// <summary>Animates the changes. Called when the newspaper opens, and when a screen above it closes. Does nothing if it is already running.</summary>
        public async Task Show()
        {
            if (_showing.Locked)
                return;
            using var busy = _showing.Lock();
            // If the newspaper was closed while the player was receiving awards, the earlier instance is still showing them.
            while (screen._giving.Locked)
                await 0f;
            if (screen.Week is not { } week || !IsCurrent(week) || !screen._promoBehaviour.IsOpen)
                return;
            var today = screen._stages[week.CurrentArticleIndex];
            await TurnPage(week, today);
            if (await PlayTutorials(week) is not { } article)
                return;
            await Wait.RealSeconds(.5f);
            if (IsCurrent(week))
                await ShowPoints(week, article, today);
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
            if (IsCurrent(week))
                await Task.WhenAll(screen._stages[last].SwitchToReady(), today.SwitchToCurrent());
        }

        /// <summary>Explains the newspaper to players who see it for the first time.</summary>
        /// <returns>Today's article. Null if the newspaper has closed or another screen covers it. When that screen closes, the news start again.</returns>
        async Task<ArticleProgress?> PlayTutorials(CoreEventPromoProgress week)
        {
            // Tutorials can't start during a transition.
            while (ScreenController.Instance.InTransition)
                await 0f;
            if (!screen.active || !IsCurrent(week))
                return null;
            await CoreEventTutorial.TryStartMain();
            var article = week.GetCurrentArticleProgress();
            if (article != null)
                await CoreEventTutorial.TryStartAwards(article);
            return article;
        }

        /// <summary>Returns whether the newspaper hasn't been closed or reopened since this instance was created, and the same town week still runs.</summary>
        bool IsCurrent(CoreEventPromoProgress week) =>
            screen._news == this && !screen.IsDestroyed && screen.opened && screen.Week is { } now && now.StartTime == week.StartTime;

        /// <summary>Animates the new points of today's article, and then those of the whole week.</summary>
        async Task ShowPoints(CoreEventPromoProgress week, ArticleProgress article, ArticlesStageView stage)
        {
            Seen.SetArticle(article.points, article.awardIndex);
            stage.ShowPoints();
            if (stage.StageBar is { } bar)
                await bar.Advance(article.points);
            if (!IsCurrent(week))
                return;
            stage.SetDone(animate: !Seen.LastDoneState);
            Seen.LastDoneState = article.awardIndex >= week.CurrentDayData!.Awards.Length;
            // If the week is over, its last page gives the awards.
            if (week is { CanTakeReward: true, NeedSummarize: false })
                await TakeAwards(week, stage);
            else
                await ShowGlobalPoints(week, stage);
        }

        /// <summary>Gives the player all available awards and shows them, even if the newspaper closes meanwhile. Then opens the chests among them.</summary>
        async Task TakeAwards(CoreEventPromoProgress week, ArticlesStageView stage)
        {
            using (screen._giving.Lock())
            using (AutoScreenSystem.Lock())
            {
                // Copied, because the request clears the lists.
                ItemStack[] articleAwards = [.. week.ArticleAwards], globalAwards = [.. week.GlobalAwards];
                await new Promotions.SummarizeCoreEventAwards();
                await ShowAwards(articleAwards);
                if (IsCurrent(week))
                    await ShowGlobalPoints(week, stage);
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
        async Task ShowGlobalPoints(CoreEventPromoProgress week, ArticlesStageView stage)
        {
            int points = week.GlobalProgress.points, earned = points - Seen.LastGlobalPoints;
            Seen.SetGlobal(points, week.GlobalProgress.awardIndex);
            var target = screen._frontPage;
            if (earned > 0 && week.Data.goldAwardItem is { } sheet)
            {
                DropSystem.Fly([ItemStack.SpecialItem(sheet, earned)], stage.Rect.ScreenAt(.5f, .3f), target.Rect.ScreenAt(.5f, .5f), screen);
                await Wait.RealSeconds(DropSystem.GetDropTime(1));
                DropSystem.GetPunchTween(target.Object);
            }
            screen._globalPoints.Text = $"{points}";
            await screen.GlobalProgressBar.Advance(points);
        }
    }
}
