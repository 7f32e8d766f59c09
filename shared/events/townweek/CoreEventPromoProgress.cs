using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in the town week, and the awards that the player hasn't collected yet.</summary>
/// <remarks>
/// <para>Each day has an article with several steps. A step brings awards and a golden point, and golden points bring further awards.</para>
/// <para>CoreEventPromoProgress.Articles.cs finds and starts the article of the day, CoreEventPromoProgress.Points.cs adds the player's points, and
/// CoreEventPromoProgress.Analytics.cs reports both. The base class knows the times of the event.</para>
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

    // The same three objects, under the names that screens use. Profiles contain the lower-case names, so those can't change.
    public ArticleProgress GlobalProgress => globalProgress;
    public List<ItemStack> ArticleAwards => articleAwards;
    public List<ItemStack> GlobalAwards => globalAwards;

    public bool CanTakeReward => articleAwards.Count > 0 || globalAwards.Count > 0;

    /// <summary>Whether the time is up, but the remaining awards weren't given yet. <see cref="Summarize"/> gives them, so that the event can end.</summary>
    public bool NeedSummarize => EndTime.Passed && !Reset;

    /// <summary>Whether the time is up and <see cref="Summarize"/> has given the remaining awards, which sets <c>Reset</c>.</summary>
    public override bool CanComplete => EndTime.Passed && Reset;

    public override void OnCreate()
    {
        AddMissingArticles();
        globalProgress.startLevel = Inventory.InstanceReadonly.level;
        base.OnCreate();
    }

    /// <summary>Gives the player the awards for steps of articles that weren't collected yet.</summary>
    /// <remarks>Analytics count all of them for today's article, although the list can also contain awards of earlier ones.</remarks>
    public void ApplyArticleAward() => Collect(
        articleAwards, TransactionSource.CoreEventProgressRewardDaily, GetCurrentArticleProgress()?.awardIndex ?? 0);

    /// <summary>Gives the player the awards for golden points that weren't collected yet.</summary>
    public void ApplyGlobalAwards() => Collect(
        globalAwards, TransactionSource.CoreEventProgressRewardWeekly, globalProgress.awardIndex);

    /// <summary>Gives all awards that the player hasn't collected, and resets the progress. Called once, when <see cref="NeedSummarize"/> is true.</summary>
    /// <param name="response">Stays empty, because the client already knows the awards from <see cref="ArticleAwards"/> and <see cref="GlobalAwards"/>.</param>
    public virtual Task Summarize(Promotions.SummarizeEventResponse response)
    {
        // Reports the player's points, so it must run before they are reset.
        TryTrackArticleEnding();
        // The awards are reported with the steps that the player has completed, so these are reset afterwards, too.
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
        articleAwards = WithoutDropped(articleAwards);
        globalAwards = WithoutDropped(globalAwards);
    }

    protected override Task<bool> OnNewSession()
    {
        AddMissingArticles();
        return base.OnNewSession();
    }

    /// <summary>Returns the awards that still exist in the game.</summary>
    static List<ItemStack> WithoutDropped(List<ItemStack>? awards) => [.. (awards ?? []).Where(award => !DroppedContent.IsIn([award]))];

    /// <summary>Gives the player the awards in a list, and clears the list.</summary>
    /// <param name="awards">The awards to give.</param>
    /// <param name="source">The reason for the awards, for analytics.</param>
    /// <param name="step">The number of steps that the player has completed in today's article or in the whole week, for analytics.</param>
    void Collect(List<ItemStack> awards, TransactionSource source, int step)
    {
        if (awards.Exists(stack => stack.exists))
            Inventory.Instance.Award(awards, checkStorage: false, new TransactionInfo(source, CurrentDayData, step, AnalyticsGuidJson));
        awards.Clear();
    }
}
