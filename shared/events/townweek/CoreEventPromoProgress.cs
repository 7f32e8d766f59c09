using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in the town week, and the awards that the player hasn't collected yet.</summary>
/// <remarks>Each day has an article with several steps. A step brings awards and a golden point, and golden points bring further awards.</remarks>
public class CoreEventPromoProgress : ScheduledEventPromoProgress<CoreEventPromoData>, IServerEventObserver<CoreEventBehaviour.Base.BaseEvent>,
    ISummarizedProgress
{
    public ArticleProgressCollection articleProgresses { get; internal set; } = new();

    /// <summary>The player's golden points. The player gets one for each step of a daily article.</summary>
    public ArticleProgress globalProgress { get; internal set; } = new();

    /// <summary>The awards for steps of articles that the player hasn't collected yet.</summary>
    public List<ItemStack> articleAwards { get; internal set; } = [];

    /// <summary>The awards for golden points that the player hasn't collected yet.</summary>
    public List<ItemStack> globalAwards { get; internal set; } = [];

    // The profile stores the three members above. Screens read them under these names.
    public ArticleProgress GlobalProgress => globalProgress;
    public List<ItemStack> ArticleAwards => articleAwards;
    public List<ItemStack> GlobalAwards => globalAwards;

    /// <summary>The index of today's article. After the last day, the last article remains the current one.</summary>
    public int CurrentArticleIndex =>
        Math.Min(Math.Max((Timestamp.Now - StartTime).value, 0) / CoreEventPromoData.ArticleDuration.value, Data.dayData.Length - 1);

    public CoreEventDayData? CurrentDayData => Data.dayData.At(CurrentArticleIndex);

    public Timestamp CurrentArticleEnd => StartTime + CoreEventPromoData.ArticleDuration * (CurrentArticleIndex + 1);

    /// <summary>The player's level when the current article was started. The points for each step depend on it.</summary>
    public int CurrentArticleLevel => GetCurrentArticleProgress()?.startLevel ?? Inventory.InstanceReadonly.level;

    public int StartedArticlesCount => articleProgresses.Values.Count(article => article.Started);

    /// <summary>The number of this town week for analytics: 1 plus the number of different town week records that the player has completed.</summary>
    public int EventsCount => Promotions.InstanceReadonly.GetCompletedPromoCount<CoreEventPromoData>() + 1;

    public bool CanTakeReward => articleAwards.Count > 0 || globalAwards.Count > 0;

    // When the time is up, Summarize gives the remaining awards and sets Reset. Only then can the event be completed.

    public bool NeedSummarize => !Reset && EndTime.Passed;

    public override bool CanComplete => EndTime.Passed && !NeedSummarize;

    public override bool TrackCommonGuid => false;

    public ArticleProgress? GetArticleProgress(int index) => articleProgresses[index];

    public ArticleProgress? GetCurrentArticleProgress() => GetArticleProgress(CurrentArticleIndex);

    public override void OnCreate()
    {
        AddMissingArticles();
        globalProgress.startLevel = Inventory.InstanceReadonly.level;
        base.OnCreate();
    }

    /// <summary>Adds the points for an action of the player.</summary>
    public virtual bool Event(CoreEventBehaviour.Base.BaseEvent data)
    {
        // Actions don't count while the event is only announced, or after its final awards were given.
        bool isOver = Reset && EndTime.Passed;
        if (!StartTime.Passed || isOver || CurrentDayData is not { } day)
            return false;

        var sources = new List<CoreEventBehaviour.EventSourceData>();
        foreach (var rule in day.Behaviours)
            if (rule.TryProcess(data, out var source))
                sources.Add(source);
        int total = sources.Sum(source => source.points);
        if (total < 1)
            return false;

        var article = GetOrAddCurrentArticle();
        bool wasFinished = article.awardIndex >= day.Awards.Length;
        TryTrackDayEvents(article);
        AddPoints(total);
        // Points for a finished article change nothing, so analytics leave them out.
        if (!wasFinished)
            foreach (var source in sources.Where(source => source.points > 0))
                AnalyticsEvent.CoreEventGetPoint(source, article, day.itemId, CurrentArticleIndex, total, AnalyticsGuidJson).ServerTrack();
        return true;
    }

    /// <summary>Adds points to the current article. Each step that this completes also brings a golden point.</summary>
    public void AddPoints(int points)
    {
        var article = GetOrAddCurrentArticle();
        var day = CurrentDayData!;
        article.points = Math.Min(WalletMath.Add(article.points, points), day.AwardsMaxPoints(article));
        AddGoldPoints(TakeSteps(article, day.Awards, articleAwards));
    }

    /// <summary>Adds golden points, and the awards of all steps that they reach.</summary>
    public void AddGoldPoints(int points)
    {
        globalProgress.points = Math.Min(WalletMath.Add(globalProgress.points, points), Data.GlobalAwardsMaxPoints(this));
        TakeSteps(globalProgress, Data.GlobalAwards, globalAwards);
    }

    /// <summary>Gives the player the awards for steps of articles that weren't collected yet.</summary>
    public void ApplyArticleAward() => Apply(
        articleAwards, TransactionSource.CoreEventProgressRewardDaily, GetCurrentArticleProgress()?.awardIndex ?? 0);

    /// <summary>Gives the player the awards for golden points that weren't collected yet.</summary>
    public void ApplyGlobalAwards() => Apply(
        globalAwards, TransactionSource.CoreEventProgressRewardWeekly, globalProgress.awardIndex);

    /// <summary>Gives all awards that the player hasn't collected, and resets the progress.</summary>
    public virtual Task Summarize(Promotions.SummarizeEventResponse response)
    {
        TryTrackArticleEnding(EventsCount);
        ApplyArticleAward();
        ApplyGlobalAwards();
        articleProgresses.Clear();
        globalProgress = new();
        Reset = true;
        return Task.CompletedTask;
    }

    internal override void Repair()
    {
        base.Repair();
        articleProgresses ??= new();
        globalProgress ??= new();
        articleAwards = [.. (articleAwards ?? []).Where(stack => !DroppedContent.IsIn([stack]))];
        globalAwards = [.. (globalAwards ?? []).Where(stack => !DroppedContent.IsIn([stack]))];
    }

    protected override Task<bool> OnNewSession()
    {
        AddMissingArticles();
        return base.OnNewSession();
    }

    ArticleProgress GetOrAddCurrentArticle()
    {
        AddMissingArticles();
        return GetCurrentArticleProgress()!;
    }

    void AddMissingArticles()
    {
        for (int day = 0; day < Data.dayData.Length; day++)
            if (!articleProgresses.ContainsKey(day))
                articleProgresses[day] = new();
    }

    /// <summary>Completes all steps for which there are enough points, and adds their awards to the list.</summary>
    /// <returns>The number of steps that were completed.</returns>
    static int TakeSteps(ArticleProgress progress, CoreEventPromoData.CoreEventAwardsData[] steps, List<ItemStack> awards)
    {
        int before = progress.awardIndex;
        while (steps.At(progress.awardIndex) is { } step && progress.points >= step.NeedPointsAtLevel(progress.startLevel))
        {
            awards.AddRange(step.awards);
            progress.awardIndex++;
        }
        return progress.awardIndex - before;
    }

    void Apply(List<ItemStack> awards, TransactionSource source, int step)
    {
        if (awards.Exists(stack => stack.exists))
            Inventory.Instance.Award(awards, checkStorage: false, new TransactionInfo(source, CurrentDayData, step, AnalyticsGuidJson));
        awards.Clear();
    }

    /// <summary>Starts the newspaper article of the current day, unless it has started. Called when the player opens it or earns its first points.</summary>
    /// <remarks>This reports to analytics that the day has begun, and sets the player level on which the points for the article's steps depend.</remarks>
    void TryTrackDayEvents(ArticleProgress article)
    {
        if (article.Started || !StartTime.Passed)
            return;
        int number = EventsCount;
        AnalyticsEvent.CoreEventDayStart(CurrentDayData!, CurrentArticleIndex, CurrentArticleEnd.TimeLeft, globalProgress.points,
            GetDetails(number, StartedArticlesCount + 1)).ServerTrack();
        // This reports the article that was started last, so the new one mustn't count as started yet.
        TryTrackArticleEnding(number);
        article.startLevel = Inventory.InstanceReadonly.level;
    }

    /// <summary>Reports to analytics that the article that was started last has ended.</summary>
    void TryTrackArticleEnding(int eventNumber)
    {
        foreach (var (index, article) in articleProgresses.Reverse())
        {
            if (!article.Started || Data.dayData.At(index) is not { } day)
                continue;
            AnalyticsEvent.CoreEventDayFinish(day, index, globalProgress.points, article, GetDetails(eventNumber, StartedArticlesCount)).ServerTrack();
            return;
        }
    }

    string GetDetails(int eventNumber, int dayNumber) =>
        JsonSerializer.Serialize(new { event_number = eventNumber, day_number = dayNumber, minievent_guid = AnalyticsGuid });

    /// <summary>Starts the newspaper article of the current day, because the player has opened it.</summary>
    public sealed class UpdateDayEvents : Module<Promotions>.Request
    {
        public PromoData? data;

        protected override void Process(Promotions promotions)
        {
            if (promotions.GetState(data, checkRestartable: true) != PromoState.Active || promotions.progress[data] is not CoreEventPromoProgress running)
            {
                Fail($"Promo {data} in wrong state");
                return;
            }
            running.TryTrackDayEvents(running.GetOrAddCurrentArticle());
        }
    }
}
