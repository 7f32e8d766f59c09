using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

// The newspaper articles of the town week, one for each day. An article starts when the player opens it or earns its first points. The points for its
// steps then depend on the player's level at that time. The main part of this class stores the articles in articleProgresses.
public partial class CoreEventPromoProgress
{
    /// <summary>The index of today's article. After the last day, the last article remains the current one.</summary>
    public int CurrentArticleIndex =>
        Math.Min(Math.Max((Timestamp.Now - StartTime).value, 0) / CoreEventPromoData.ArticleDuration.value, Data.dayData.Length - 1);

    /// <summary>The record of today's article. Null only if the event has no articles.</summary>
    public CoreEventDayData? CurrentDayData => Data.dayData.At(CurrentArticleIndex);

    /// <summary>The end of today's article. After the last day, it lies in the past.</summary>
    public Timestamp CurrentArticleEnd => StartTime + CoreEventPromoData.ArticleDuration * (CurrentArticleIndex + 1);

    /// <summary>The player's level when the current article was started. The points for each step depend on it.</summary>
    public int CurrentArticleLevel => GetCurrentArticleProgress()?.startLevel ?? Inventory.InstanceReadonly.level;

    public int StartedArticlesCount => articleProgresses.Values.Count(article => article.Started);

    public ArticleProgress? GetArticleProgress(int index) => articleProgresses[index];

    public ArticleProgress? GetCurrentArticleProgress() => GetArticleProgress(CurrentArticleIndex);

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

    /// <summary>Starts today's article unless it has started, and reports the start to analytics. Also reports the end of the article before it.</summary>
    void TryTrackDayEvents(ArticleProgress article)
    {
        if (article.Started || !StartTime.Passed)
            return;
        AnalyticsEvent.CoreEventDayStart(CurrentDayData!, CurrentArticleIndex, CurrentArticleEnd.TimeLeft, globalProgress.points,
            GetDetails(dayNumber: StartedArticlesCount + 1)).ServerTrack();
        // This reports the article that was started last, so the new one mustn't count as started yet.
        TryTrackArticleEnding();
        article.startLevel = Inventory.InstanceReadonly.level;
    }

    /// <summary>Reports to analytics that the article that was started last has ended. Does nothing if no article was started.</summary>
    void TryTrackArticleEnding()
    {
        // AddMissingArticles stores the articles in the order of their days.
        foreach (var (index, article) in articleProgresses.Reverse())
            if (article.Started && Data.dayData.At(index) is { } day)
            {
                AnalyticsEvent.CoreEventDayFinish(day, index, globalProgress.points, article, GetDetails(dayNumber: StartedArticlesCount)).ServerTrack();
                return;
            }
    }

    /// <summary>Returns further data for analytics, as a JSON object.</summary>
    string GetDetails(int dayNumber) =>
        JsonSerializer.Serialize(new { event_number = EventsCount, day_number = dayNumber, minievent_guid = AnalyticsGuid });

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
