using Corvane.Shell;
using Corvane.World;

namespace Corvane.Events;

/// <summary>The client side of the town week. Notices new articles of its newspaper, new points and the end of the week.</summary>
/// <remarks>
/// Each day of the week has an article, for which the player earns points. CoreEventPromoBehaviour.Newspaper.cs opens the newspaper,
/// CoreEventPromoBehaviour.Sheets.cs animates the points as sheets of paper, and CoreEventPromoBehaviour.Storage.cs remembers what the player has seen.
/// </remarks>
public sealed partial class CoreEventPromoBehaviour : ScheduledEventPromoBehavior<CoreEventPromoData, CoreEventPromoProgress>
{
    /// <summary>Opens the newspaper as soon as the player is at home. If the event is gone by then, the job runs, too, but does nothing.</summary>
    readonly IAutoScreenJob _openScreenJob;

    /// <summary>Runs until the next article starts.</summary>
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
        _updateTimer?.Stop();
        base.Dispose();
    }

    protected override Action? Subscribe() => Promotions.Follow(OnPromoChanged);

    // The event ends later, when the player has closed the newspaper's last page.
    protected override void OnCompleteTimer() => OnPromoChanged();

    /// <summary>Called when the player's events have changed, when an article starts, and at the end of the week.</summary>
    void OnPromoChanged()
    {
        if (IsDisposed || Progress is not { } week)
            return;
        WaitForNextArticle(week);
        if (!week.StartTime.Passed || week.GetCurrentArticleProgress() is not { } article)
            return;
        DropEarnedSheets(article);
        OpenIfNew(week);
    }

    /// <summary>Sets the timer for the start of the next article. After the last one, there is no timer.</summary>
    void WaitForNextArticle(CoreEventPromoProgress week)
    {
        var next = week.StartTime.Passed ? week.CurrentArticleEnd : week.StartTime;
        Timer.SetTimeout(ref _updateTimer, OnArticleStarts, next.Passed ? null : next);
    }

    void OnArticleStarts()
    {
        EventManager.Instance.Dispatch(new EventIconView.EventViewUpdate());
        OnPromoChanged();
    }

    /// <summary>Opens the newspaper as soon as screens may open automatically, if it has a new article or the week is over.</summary>
    void OpenIfNew(CoreEventPromoProgress week)
    {
        // This also stores the index, so that each article opens the newspaper only once.
        bool isNewArticle = StorageData.Data.CheckArticleIndex(week.CurrentArticleIndex);
        // If the player last saw an earlier week, today's article can have a lower index than the stored one.
        bool isNewWeek = StorageData.Data.IsOlderThan(week.StartTime.value);
        if (isNewArticle || isNewWeek || week.NeedSummarize)
            AutoScreenSystem.AddJobAndTryShow(_openScreenJob, checkRepeat: true);
    }
}
