using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Events;

/// <summary>The client side of the town week. Animates earned points, and opens the newspaper when it has a new article.</summary>
public sealed partial class CoreEventPromoBehaviour : ScheduledEventPromoBehavior<CoreEventPromoData, CoreEventPromoProgress>
{
    readonly IAutoScreenJob _openScreenJob;

    /// <summary>Ends the subscription to changes of the events.</summary>
    Action? _undo;

    /// <summary>Runs until the next newspaper article starts.</summary>
    Timer? _updateTimer;

    /// <summary>Whether the newspaper is open.</summary>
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

    /// <summary>Returns the event's icon, or null before the first day.</summary>
    public override IPromoIconMediator? GetPromoIconMediator() => Progress is { StartTime.Passed: true } ? new CoreEventPromoIconMediator(this) : null;

    public override void Dispose()
    {
        _undo?.Invoke();
        _undo = null;
        _updateTimer?.Stop();
        base.Dispose();
    }

    /// <summary>Opens the newspaper, or its last page if the week is over.</summary>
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
        _undo?.Invoke();
        _undo = Promotions.Follow(OnPromoChanged);
    }

    /// <summary>Opens the newspaper's last page at the end of the week, as soon as screens may open automatically.</summary>
    protected override void OnCompleteTimer() => OnPromoChanged();

    /// <summary>Shows the newspaper's last page and gives the player the remaining awards.</summary>
    async Task SummaryPromo()
    {
        if (CompleteLock || Progress is not { } week)
            return;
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
        UpdateAt(week.StartTime.Passed ? week.CurrentArticleEnd : week.StartTime);
        if (!week.StartTime.Passed || week.GetCurrentArticleProgress() is not { } article)
            return;
        var storage = StorageData.Data;
        // CheckPoints and CheckArticleIndex also store the current values, so each change is noticed only once.
        bool hasEarned = storage.CheckPoints(article.points, out int points);
        if (hasEarned)
            TryDropSheets(points - _fakePoints);
        if (points != 0)
            _fakePoints = 0;
        bool isNewArticle = storage.CheckArticleIndex(week.CurrentArticleIndex);
        if (isNewArticle || week.NeedSummarize || storage.IsOlderThan(week.StartTime.value))
            AutoScreenSystem.AddJobAndTryShow(_openScreenJob, checkRepeat: true);
    }

    /// <summary>Sets a timer for the start of the next newspaper article. Does nothing if the time has passed, as after the last day.</summary>
    void UpdateAt(Timestamp time) => Timer.SetTimeout(ref _updateTimer, OnDayChanged, time.Passed ? null : time);

    void OnDayChanged()
    {
        EventManager.Instance.Dispatch(new EventIconView.EventViewUpdate());
        OnPromoChanged();
    }

    sealed class CoreEventPromoIconMediator(CoreEventPromoBehaviour behaviour) : IPromoIconMediator
    {
        public PromoBehaviour Behaviour => behaviour;
        public PromoData Config => behaviour.Data;
        public TimeRange? TimeRange => behaviour.TimeRange;
        public ItemId TargetItemId => behaviour.Data.defaultAwardItem?.itemId ?? ItemId.None;

        /// <summary>The name of the current day's icon.</summary>
        string Picture => behaviour.Progress?.CurrentDayData?.icon.GetSprite()?.Name ?? "newsLine";

        /// <summary>Returns what the icon shows: the points towards the next award of the day's newspaper article, or the time until the next one.</summary>
        public PromoIconState GetState()
        {
            // The icon can outlive the week, because it isn't removed while other screens cover the main screen. In that case, it shows only its picture.
            if (behaviour.Progress is not { } week)
                return new(Picture);
            if (week.NeedSummarize || week.GetCurrentArticleProgress() is not { } article || week.CurrentDayData is not { } day)
                return new(Picture, HasNews: true);
            bool hasNews = week.CanTakeReward;
            return article.awardIndex < day.Awards.Length
                ? new(Picture, (LString)$"{article.points}/{day.Awards[article.awardIndex].NeedPointsAtLevel(article.startLevel)}", HasNews: hasNews)
                : new(Picture, Until: week.CurrentArticleEnd, HasNews: hasNews);
        }

        public Task Click() => behaviour.AutoTask();
    }
}
