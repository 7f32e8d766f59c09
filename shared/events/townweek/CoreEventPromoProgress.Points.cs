namespace Corvane;

// Adds the points for the player's actions to the article of the day. Points complete the steps of the article, and each step brings awards and a golden
// point. Golden points complete steps of their own, which bring further awards.
public partial class CoreEventPromoProgress
{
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
            TrackPoints(sources, total, article);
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
}
