using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

// Reports the player's progress in the town week to analytics.
public partial class CoreEventPromoProgress
{
    /// <summary>The number of this town week: 1 plus the number of different town week records that the player has completed.</summary>
    public int EventsCount => Promotions.InstanceReadonly.GetCompletedPromoCount<CoreEventPromoData>() + 1;

    public int StartedArticlesCount => articleProgresses.Values.Count(article => article.Started);

    public override bool TrackCommonGuid => false;

    /// <summary>Reports the start of today's article. Must be called before the article counts as started.</summary>
    void TrackArticleStart() => AnalyticsEvent.CoreEventDayStart(
        CurrentDayData!, CurrentArticleIndex, CurrentArticleEnd.TimeLeft, globalProgress.points, GetDetails(dayNumber: StartedArticlesCount + 1)).ServerTrack();

    /// <summary>Reports the end of the last article that has started. Does nothing if none has.</summary>
    void TryTrackArticleEnding()
    {
        for (int index = Data.dayData.Length - 1; index >= 0; index--)
            if (GetArticleProgress(index) is { Started: true } article)
            {
                AnalyticsEvent.CoreEventDayFinish(
                    Data.dayData[index], index, globalProgress.points, article, GetDetails(dayNumber: StartedArticlesCount)).ServerTrack();
                return;
            }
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

    /// <summary>Returns further data for analytics, as a JSON object.</summary>
    string GetDetails(int dayNumber) =>
        JsonSerializer.Serialize(new { event_number = EventsCount, day_number = dayNumber, minievent_guid = AnalyticsGuid });
}
