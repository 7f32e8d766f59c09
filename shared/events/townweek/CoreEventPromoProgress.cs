using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in the town week, and the awards that the player hasn't collected yet.</summary>
/// <remarks>
/// Each day has an article with several steps. A step brings awards and a golden point, and golden points bring further awards.
/// CoreEventPromoProgress.Articles.cs finds and starts the article of the day. The base class knows the times of the event.
/// </remarks>
public partial class CoreEventPromoProgress : ScheduledEventPromoProgress<CoreEventPromoData>, IServerEventObserver<CoreEventBehaviour.Base.BaseEvent>,
    ISummarizedProgress
{
    /// <summary>The points and steps of each article, by the index of its day.</summary>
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

    /// <summary>The number of this town week for analytics: 1 plus the number of different town week records that the player has completed.</summary>
    public int EventsCount => Promotions.InstanceReadonly.GetCompletedPromoCount<CoreEventPromoData>() + 1;

    public bool CanTakeReward => articleAwards.Count > 0 || globalAwards.Count > 0;

    /// <summary>Whether the time is up, but the remaining awards weren't given yet. <see cref="Summarize"/> gives them, so that the event can end.</summary>
    public bool NeedSummarize => EndTime.Passed && !Reset;

    /// <summary>Whether the time is up and <see cref="Summarize"/> has given the remaining awards, which sets <c>Reset</c>.</summary>
    public override bool CanComplete => EndTime.Passed && Reset;

    public override bool TrackCommonGuid => false;

    public override void OnCreate()
    {
        AddMissingArticles();
        globalProgress.startLevel = Inventory.InstanceReadonly.level;
        base.OnCreate();
    }

    /// <summary>Adds the points for an action of the player to today's article. Called after each action that can bring points on some day.</summary>
    /// <returns>Whether the action has brought points.</returns>
    public virtual bool Event(CoreEventBehaviour.Base.BaseEvent data)
    {
        // Players can join before the start. After the end, actions still count until the remaining awards are given.
        if (!StartTime.Passed || CanComplete || CurrentDayData is not { } day)
            return false;
        var sources = GetSources(day, data);
        int total = sources.Sum(source => source.points);
        if (total < 1)
            return false;

        var article = GetOrAddCurrentArticle();
        bool wasFinished = article.awardIndex >= day.Awards.Length;
        // The article must start before it gets points, because the start determines how many points its steps need.
        TryTrackDayEvents(article);
        AddPoints(total);
        // Points for a finished article change nothing, so analytics leave them out.
        if (!wasFinished)
            foreach (var source in sources.Where(source => source.points > 0))
                AnalyticsEvent.CoreEventGetPoint(source, article, day.itemId, CurrentArticleIndex, total, AnalyticsGuidJson).ServerTrack();
        return true;
    }

    /// <summary>Adds points to today's article. Each step that this completes also brings a golden point.</summary>
    /// <remarks>The event must have at least one article. Points beyond the last step are lost.</remarks>
    public void AddPoints(int points)
    {
        var article = GetOrAddCurrentArticle();
        var day = CurrentDayData!;
        article.points = Math.Min(WalletMath.Add(article.points, points), day.AwardsMaxPoints(article));
        int completedSteps = CompleteSteps(article, day.Awards, articleAwards);
        AddGoldPoints(completedSteps);
    }

    /// <summary>Adds golden points, and the awards of all steps that they reach.</summary>
    public void AddGoldPoints(int points)
    {
        globalProgress.points = Math.Min(WalletMath.Add(globalProgress.points, points), Data.GlobalAwardsMaxPoints(this));
        CompleteSteps(globalProgress, Data.GlobalAwards, globalAwards);
    }

    /// <summary>Gives the player the awards for steps of articles that weren't collected yet.</summary>
    public void ApplyArticleAward() => Collect(
        articleAwards, TransactionSource.CoreEventProgressRewardDaily, GetCurrentArticleProgress()?.awardIndex ?? 0);

    /// <summary>Gives the player the awards for golden points that weren't collected yet.</summary>
    public void ApplyGlobalAwards() => Collect(
        globalAwards, TransactionSource.CoreEventProgressRewardWeekly, globalProgress.awardIndex);

    /// <summary>Gives all awards that the player hasn't collected, and resets the progress. Called once, when <see cref="NeedSummarize"/> is true.</summary>
    public virtual Task Summarize(Promotions.SummarizeEventResponse response)
    {
        // Analytics need the progress, and the awards report how far the player got. So the progress is reset last.
        TryTrackArticleEnding();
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

    /// <summary>Returns the points that the rules of a day give for an action, with what analytics report about them.</summary>
    static List<CoreEventBehaviour.EventSourceData> GetSources(CoreEventDayData day, CoreEventBehaviour.Base.BaseEvent action)
    {
        var sources = new List<CoreEventBehaviour.EventSourceData>();
        foreach (var rule in day.Behaviours)
            if (rule.TryProcess(action, out var source))
                sources.Add(source);
        return sources;
    }

    /// <summary>Completes all further steps for which there are enough points, and adds their awards to the list.</summary>
    /// <returns>The number of steps that this call has completed.</returns>
    static int CompleteSteps(ArticleProgress progress, CoreEventPromoData.CoreEventAwardsData[] steps, List<ItemStack> awards)
    {
        int before = progress.awardIndex;
        while (steps.At(progress.awardIndex) is { } step && progress.points >= step.NeedPointsAtLevel(progress.startLevel))
        {
            awards.AddRange(step.awards);
            progress.awardIndex++;
        }
        return progress.awardIndex - before;
    }

    /// <summary>Gives the player the awards in a list, and clears the list.</summary>
    /// <param name="awards">The awards to give.</param>
    /// <param name="source">The reason for the awards, for analytics.</param>
    /// <param name="step">The number of steps that the player has completed, for analytics.</param>
    void Collect(List<ItemStack> awards, TransactionSource source, int step)
    {
        if (awards.Exists(stack => stack.exists))
            Inventory.Instance.Award(awards, checkStorage: false, new TransactionInfo(source, CurrentDayData, step, AnalyticsGuidJson));
        awards.Clear();
    }
}
