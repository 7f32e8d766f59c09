using Corvane.Modules;

namespace Corvane;

// The newspaper articles of the town week, one for each day. An article starts when the player opens the newspaper on its day, or earns the day's first
// points. How many points its steps need depends on the player's level at that time.
public partial class CoreEventPromoProgress
{
    /// <summary>The index of today's article: the first one before the event, and the last one after it. -1 if the event has no articles.</summary>
    public int CurrentArticleIndex
    {
        get
        {
            int secondsSinceStart = Math.Max((Timestamp.Now - StartTime).value, 0);
            int day = secondsSinceStart / CoreEventPromoData.ArticleDuration.value;
            return Math.Min(day, Data.dayData.Length - 1);
        }
    }

    /// <summary>The record of today's article, or null if the event has no articles.</summary>
    public CoreEventDayData? CurrentDayData => Data.dayData.At(CurrentArticleIndex);

    /// <summary>The end of today's article. After the last day, it lies in the past.</summary>
    public Timestamp CurrentArticleEnd => StartTime + CoreEventPromoData.ArticleDuration * (CurrentArticleIndex + 1);

    /// <summary>The player's level when today's article was started. It determines how many points the steps of the article need.</summary>
    /// <remarks>Before the start, this can be 0. For <c>NeedPointsAtLevel</c>, 0 means the player's current level.</remarks>
    public int CurrentArticleLevel => GetCurrentArticleProgress()?.startLevel ?? Inventory.InstanceReadonly.level;

    /// <summary>Returns the player's progress in the article of a day, or null if the profile doesn't contain it.</summary>
    public ArticleProgress? GetArticleProgress(int index) => articleProgresses[index];

    public ArticleProgress? GetCurrentArticleProgress() => GetArticleProgress(CurrentArticleIndex);

    /// <summary>Returns the progress in today's article. Call this only if the event has articles.</summary>
    ArticleProgress GetOrAddCurrentArticle()
    {
        AddMissingArticles();
        return GetCurrentArticleProgress()!;
    }

    /// <summary>Creates the progress for each day that has none, such as days that an update of the game has added to the event.</summary>
    void AddMissingArticles()
    {
        for (int day = 0; day < Data.dayData.Length; day++)
            if (!articleProgresses.ContainsKey(day))
                articleProgresses[day] = new();
    }

    /// <summary>Starts today's article, and reports this to analytics. Does nothing if it has already started, or if the event hasn't begun.</summary>
    /// <param name="article">The player's progress in today's article.</param>
    void TryTrackDayEvents(ArticleProgress article)
    {
        if (article.Started || !StartTime.Passed)
            return;
        TrackArticleStart(number: StartedArticlesCount + 1);
        // Reports the end of the last article that has started. So today's article must not count as started yet.
        TryTrackArticleEnding();
        // This is what starts the article: Started is true from here on.
        article.startLevel = Inventory.InstanceReadonly.level;
    }

    /// <summary>Starts today's article, because the player has opened the newspaper.</summary>
    public sealed class UpdateDayEvents : Module<Promotions>.Request
    {
        public PromoData? data;

        protected override void Process(Promotions promotions)
        {
            var week = promotions.progress[data] as CoreEventPromoProgress;
            if (week == null)
                Fail($"Promo {data} in wrong state");
            week.TryTrackDayEvents(week.GetOrAddCurrentArticle());
        }
    }
}
