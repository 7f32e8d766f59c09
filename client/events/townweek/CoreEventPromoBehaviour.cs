using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Shell;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Events;

/// <summary>The client side of the town week. Animates earned points, and opens the newspaper when it has a new article.</summary>
/// <remarks>
/// Each day of the week has a newspaper article, for which the player earns points. CoreEventPromoBehaviour.Sheets.cs animates them as sheets of paper.
/// CoreEventPromoBehaviour.Storage.cs remembers what the player has seen.
/// </remarks>
public sealed partial class CoreEventPromoBehaviour : ScheduledEventPromoBehavior<CoreEventPromoData, CoreEventPromoProgress>
{
    /// <summary>Opens the newspaper as soon as the player is at home. If the event is gone by then, the job runs, too, but does nothing.</summary>
    readonly IAutoScreenJob _openScreenJob;

    /// <summary>Ends the subscription to changes of the events.</summary>
    Action? _stopFollowing;

    /// <summary>Runs until the next newspaper article starts.</summary>
    Timer? _updateTimer;

    bool _isOpen;

    /// <summary>
    /// The points that <see cref="TryDropFakeSheets(int, Vector3?, UIComponent?)"/> has animated before the profile contained them.
    /// They must not be animated a second time.
    /// </summary>
    int _fakePoints;

    public CoreEventPromoBehaviour(CoreEventPromoData data) : base(data) =>
        _openScreenJob = new DoSomethingJob(AutoTask) { When = () => IsDisposed || WorldController.Instance is { IsAtHome: true } };

    /// <summary>Whether the week is over and its final awards haven't been given yet.</summary>
    public override bool CanShowAfterFinish => Progress is { NeedSummarize: true };

    /// <summary>The current town week, or null. It can be announced, running, or over with awards still to give.</summary>
    public static CoreEventPromoBehaviour? Current => PromoSystem.CoreEvents.FirstOrDefault();

    public override IPromoIconMediator? GetPromoIconMediator() => Progress is { StartTime.Passed: true } ? new CoreEventPromoIconMediator(this) : null;

    public override void Dispose()
    {
        _stopFollowing?.Invoke();
        _stopFollowing = null;
        _updateTimer?.Stop();
        base.Dispose();
    }

    /// <summary>Opens the newspaper, or its last page if the week is over. Called automatically, and for clicks on the event's icon.</summary>
    public async Task AutoTask()
    {
        if (IsDisposed || Progress is not { StartTime.Passed: true } week || WorldController.Instance is not { IsAtHome: true })
            return;
        if (!week.NeedSummarize)
        {
            await CoreEventTutorial.TryStartCutScene();
            bool canContinue = await CoreEventTutorial.TryStartIntro();
            // The player may have opened the newspaper already, because the introduction asks for a click on its icon.
            if (!canContinue || IsDisposed || _isOpen || CompleteLock)
                return;
        }
        // Checked again, because the week may have ended during the introduction.
        if (week.NeedSummarize)
        {
            await SummaryPromo();
            return;
        }
        await OpenNewspaper(week);
    }

    async Task OpenNewspaper(CoreEventPromoProgress week)
    {
        // Also stores the current week.
        bool isNewWeek = StorageData.Data.CheckLastPromoId(week.StartTime.value);
        if (isNewWeek)
            ResetStorage(week);
        _isOpen = true;
        try
        {
            await ScreenController.Screen<ArticlesScreen>().Show(this).WaitForClose();
        }
        finally
        {
            _isOpen = false;
        }
    }

    protected override void OnStart()
    {
        base.OnStart();
        _stopFollowing?.Invoke();
        _stopFollowing = Promotions.Follow(OnPromoChanged);
    }

    /// <summary>Opens the newspaper's last page at the end of the week, as soon as screens may open automatically.</summary>
    protected override void OnCompleteTimer() => OnPromoChanged();

    async Task SummaryPromo()
    {
        if (CompleteLock || Progress is not { } week)
            return;
        // Meanwhile, the event must not end, and a click on its icon must not open the newspaper.
        CompleteLock = true;
        try
        {
            ItemStack[] awards = [.. week.ArticleAwards, .. week.GlobalAwards];
            var screen = await ScreenController.Screen<ArticlesEndScreen>().Show(awards);
            using (screen.Lock())
                if (week.NeedSummarize)
                    await new Promotions.SummarizeEvent { data = Data };
            screen.HoldAwards();
            await screen;
        }
        finally
        {
            CompleteLock = false;
        }
        if (IsDisposed)
            return;
        StorageData.Data.Reset();
        ArticlesScreen.StorageData.Data.Reset();
        if (CheckPromoFinish() is { } finish)
            await finish;
    }

    /// <summary>Forgets what the player saw in an earlier week.</summary>
    void ResetStorage(CoreEventPromoProgress week)
    {
        var storage = StorageData.Data;
        storage.Reset();
        storage.lastPromoId = week.StartTime.value;
        storage.lastArticleIndex = week.CurrentArticleIndex;
        ArticlesScreen.StorageData.Data.Reset();
    }

    /// <summary>Animates points that the player has just earned, and opens the newspaper if it has a new article or the week is over.</summary>
    void OnPromoChanged()
    {
        if (Progress is not { } week || IsDisposed)
            return;
        var next = week.StartTime.Passed ? week.CurrentArticleEnd : week.StartTime;
        // After the last day, the time has passed, so no timer is set.
        Timer.SetTimeout(ref _updateTimer, OnDayChanged, next.Passed ? null : next);
        if (!week.StartTime.Passed || week.GetCurrentArticleProgress() is not { } article)
            return;
        AnimateEarned(article);
        // Also stores the article, so that it opens the newspaper only once.
        bool isNewArticle = StorageData.Data.CheckArticleIndex(week.CurrentArticleIndex);
        if (isNewArticle || week.NeedSummarize || StorageData.Data.IsOlderThan(week.StartTime.value))
            AutoScreenSystem.AddJobAndTryShow(_openScreenJob, checkRepeat: true);
    }

    /// <summary>Animates the points that the player has earned since the last call, except for those that were animated in advance.</summary>
    void AnimateEarned(ArticleProgress article)
    {
        // Also stores the points. The first ones of an article aren't animated.
        bool hasEarned = StorageData.Data.CheckPoints(article.points, out int points);
        if (hasEarned)
            TryDropSheets(points - _fakePoints);
        // If the points have changed, the profile now contains those that were animated in advance.
        if (points != 0)
            _fakePoints = 0;
    }

    void OnDayChanged()
    {
        EventManager.Instance.Dispatch(new EventIconView.EventViewUpdate());
        OnPromoChanged();
    }
}
