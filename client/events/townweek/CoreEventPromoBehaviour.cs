using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Shell;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Events;

/// <summary>The client side of the town week. Opens the newspaper when it has a new article, and its last page when the week is over.</summary>
/// <remarks>
/// Each day of the week has a newspaper article, for which the player earns points. CoreEventPromoBehaviour.Sheets.cs animates them as sheets of paper.
/// CoreEventPromoBehaviour.Storage.cs remembers what the player has seen.
/// </remarks>
public sealed partial class CoreEventPromoBehaviour : ScheduledEventPromoBehavior<CoreEventPromoData, CoreEventPromoProgress>
{
    /// <summary>Opens the newspaper as soon as the player is at home. If the event is gone by then, the job runs, too, but does nothing.</summary>
    readonly IAutoScreenJob _openScreenJob;

    /// <summary>Locked while the newspaper is open. During its last page, <see cref="PromoBehaviour.CompleteLock"/> is true instead.</summary>
    readonly NestedLock _reading = new();

    /// <summary>Ends the subscription to changes of the events.</summary>
    Action? _stopFollowing;

    /// <summary>Runs until the next newspaper article starts.</summary>
    Timer? _updateTimer;

    public CoreEventPromoBehaviour(CoreEventPromoData data) : base(data) =>
        _openScreenJob = new DoSomethingJob(AutoTask) { When = () => IsDisposed || WorldController.Instance is { IsAtHome: true } };

    /// <summary>Whether the week is over and its final awards haven't been given yet.</summary>
    public override bool CanShowAfterFinish => Progress is { NeedSummarize: true };

    /// <summary>The current town week, or null. It can be announced, running, or over with awards still to give.</summary>
    public static CoreEventPromoBehaviour? Current => PromoSystem.CoreEvents.FirstOrDefault();

    public override IPromoIconMediator? GetPromoIconMediator() => Progress is { StartTime.Passed: true } ? new CoreEventPromoIconMediator(this) : null;

    public override void Dispose()
    {
        Utils.Take(ref _stopFollowing)?.Invoke();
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
            bool canOpen = await PlayIntroduction();
            if (!canOpen)
                return;
        }
        // The week may have ended during the introduction.
        if (week.NeedSummarize)
            await SummaryPromo();
        else
            await OpenNewspaper(week);
    }

    protected override void OnStart()
    {
        base.OnStart();
        _stopFollowing?.Invoke();
        _stopFollowing = Promotions.Follow(OnPromoChanged);
    }

    /// <summary>Opens the newspaper's last page at the end of the week, as soon as screens may open automatically.</summary>
    protected override void OnCompleteTimer() => OnPromoChanged();

    /// <summary>Introduces the event to players who don't know it yet.</summary>
    /// <returns>Whether the newspaper should open now.</returns>
    async Task<bool> PlayIntroduction()
    {
        await CoreEventTutorial.TryStartCutScene();
        bool canContinue = await CoreEventTutorial.TryStartIntro();
        // The player may have opened the newspaper already, because the introduction asks for a click on its icon.
        return canContinue && !IsDisposed && !_reading.Locked && !CompleteLock;
    }

    async Task OpenNewspaper(CoreEventPromoProgress week)
    {
        StorageData.Data.StartWeek(week.StartTime.value, week.CurrentArticleIndex);
        using var reading = _reading.Lock();
        await ScreenController.Screen<ArticlesScreen>().Show(this).WaitForClose();
    }

    /// <summary>Shows the newspaper's last page, and ends the event when the player has closed it.</summary>
    async Task SummaryPromo()
    {
        if (CompleteLock || Progress is not { } week)
            return;
        // Meanwhile, the event must not end, and a click on its icon must not open the newspaper.
        CompleteLock = true;
        using (new Finally(() => CompleteLock = false))
            await ShowLastPage(week);
        if (IsDisposed)
            return;
        StorageData.Data.Reset();
        if (CheckPromoFinish() is { } finish)
            await finish;
    }

    /// <summary>Shows the newspaper's last page, and gives the awards that the player hasn't taken yet. Completes when the player has closed it.</summary>
    async Task ShowLastPage(CoreEventPromoProgress week)
    {
        ItemStack[] awards = [.. week.ArticleAwards, .. week.GlobalAwards];
        var screen = await ScreenController.Screen<ArticlesEndScreen>().Show(awards);
        using (screen.Lock())
            // The server refuses the request if the awards were given in the meantime.
            if (week.NeedSummarize)
                await new Promotions.SummarizeEvent { data = Data };
        screen.HoldAwards();
        await screen;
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
        DropEarnedSheets(article);
        // This also stores the index, so that each article opens the newspaper only once.
        bool isNewArticle = StorageData.Data.CheckArticleIndex(week.CurrentArticleIndex);
        // If the player last saw an earlier week, today's article can have a lower index than the stored one.
        bool isNewWeek = StorageData.Data.IsOlderThan(week.StartTime.value);
        if (isNewArticle || isNewWeek || week.NeedSummarize)
            AutoScreenSystem.AddJobAndTryShow(_openScreenJob, checkRepeat: true);
    }

    void OnDayChanged()
    {
        EventManager.Instance.Dispatch(new EventIconView.EventViewUpdate());
        OnPromoChanged();
    }
}
