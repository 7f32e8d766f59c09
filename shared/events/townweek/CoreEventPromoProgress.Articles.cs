using Corvane.Modules;

namespace Corvane;

// The newspaper articles of the town week, one for each day. An article starts when the player opens the newspaper on its day, or earns the day's first
// points. How many points its steps need depends on the player's level at that time. articleProgresses stores the articles by the index of their day.
public partial class CoreEventPromoProgress
{
    /// <summary>The index of today's article. Before the event, this is the first one, and after the last day, the last one.</summary>
    public int CurrentArticleIndex
    {
        get
        {
            int secondsSinceStart = Math.Max((Timestamp.Now - StartTime).value, 0);
            int day = secondsSinceStart / CoreEventPromoData.ArticleDuration.value;
            return Math.Min(day, Data.dayData.Length - 1);
        }
    }

    /// <summary>The record of today's article. Null only if the event has no articles. Players can't earn any points then.</summary>
    public CoreEventDayData? CurrentDayData => Data.dayData.At(CurrentArticleIndex);

    /// <summary>The end of today's article. After the last day, it lies in the past.</summary>
    public Timestamp CurrentArticleEnd => StartTime + CoreEventPromoData.ArticleDuration * (CurrentArticleIndex + 1);

    /// <summary>The player level that determines how many points the steps of today's article need: the one at which the player has started it.</summary>
    /// <remarks>0 before the article is started. <c>NeedPointsAtLevel</c> then uses the player's present level.</remarks>
    public int CurrentArticleLevel => GetCurrentArticleProgress()?.startLevel ?? Inventory.InstanceReadonly.level;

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

    /// <summary>Starts today's article, and reports this and the end of the previous article to analytics.</summary>
    /// <remarks>Does nothing if the article has already started, or while the event is only announced.</remarks>
    /// <param name="article">The player's progress in today's article.</param>
    void TryTrackDayEvents(ArticleProgress article)
    {
        if (article.Started || !StartTime.Passed)
            return;
        // The reports come first, because they count the articles that have started before this one.
        TrackArticleStart();
        TryTrackArticleEnding();
        article.startLevel = Inventory.InstanceReadonly.level;
    }

    /// <summary>Starts the newspaper article of the current day, because the player has opened it.</summary>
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
