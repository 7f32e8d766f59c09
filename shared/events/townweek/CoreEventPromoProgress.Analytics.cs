using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

// Reports the player's progress in the town week to analytics. There, an article is called a day, because each day has one.
public partial class CoreEventPromoProgress
{
    /// <summary>The number of this town week: 1 plus the number of different town week records that the player has completed.</summary>
    public int EventsCount => Promotions.InstanceReadonly.GetCompletedPromoCount<CoreEventPromoData>() + 1;

    public int StartedArticlesCount => articleProgresses.Values.Count(article => article.Started);

    /// <summary>False: only reports about the town week itself contain its id.</summary>
    public override bool TrackCommonGuid => false;

    /// <summary>Reports the start of today's article.</summary>
    /// <param name="number">The number of articles that the player has started, including this one.</param>
    void TrackArticleStart(int number)
    {
        var timeLeft = CurrentArticleEnd.TimeLeft;
        AnalyticsEvent.CoreEventDayStart(CurrentDayData!, CurrentArticleIndex, timeLeft, globalProgress.points, GetDetails(number)).ServerTrack();
    }

    /// <summary>Reports the end of the last article that the player has started. Does nothing if the player hasn't started any.</summary>
    void TryTrackArticleEnding()
    {
        int index = Data.dayData.Length - 1;
        while (index >= 0 && GetArticleProgress(index) is not { Started: true })
            index--;
        if (index < 0)
            return;
        var article = GetArticleProgress(index)!;
        string details = GetDetails(StartedArticlesCount);
        AnalyticsEvent.CoreEventDayFinish(Data.dayData[index], index, globalProgress.points, article, details).ServerTrack();
    }

    /// <summary>Reports the points for an action of the player, separately for each rule that gave some.</summary>
    /// <param name="sources">What each rule of the day gave for the action.</param>
    /// <param name="total">The points from all rules.</param>
    /// <param name="article">The player's progress in today's article, including these points.</param>
    void TrackPoints(List<CoreEventBehaviour.EventSourceData> sources, int total, ArticleProgress article)
    {
        foreach (var source in sources.Where(source => source.points > 0))
            AnalyticsEvent.CoreEventGetPoint(source, article, CurrentDayData!.itemId, CurrentArticleIndex, total, AnalyticsGuidJson).ServerTrack();
    }

    /// <summary>Returns the details for reports about the start or the end of an article, as a JSON object.</summary>
    /// <param name="startedArticles">The number of articles that the player has started so far.</param>
    string GetDetails(int startedArticles) =>
        JsonSerializer.Serialize(new { event_number = EventsCount, day_number = startedArticles, minievent_guid = AnalyticsGuid });
}
