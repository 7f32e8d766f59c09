namespace Corvane;

// Analytics events about the days of the town week. On each day, certain actions bring points, and enough points complete a step. Each step brings a golden
// point, which counts for the whole week. The scores are only numbered, so their meaning depends on the analytics event.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event for the start of a day.</summary>
    /// <param name="goldPoints">The golden points that the player has in this week.</param>
    public static AnalyticsEvent CoreEventDayStart(CoreEventDay day, Duration timeLeft, int goldPoints, string detailsJson) =>
        Create(DetailType.CoreEventDayStart)
            .AddData("source", day.Data.name)
            .AddData("source_id", day.Data.itemId)
            .AddData("source_extra", day.Number)
            .AddData("duration", timeLeft)
            .AddData("score_1", goldPoints)
            .AddData("details", detailsJson);

    /// <summary>Creates the analytics event for the end of a day.</summary>
    /// <param name="progress">The player's points and steps on this day.</param>
    /// <param name="goldPoints">The golden points that the player has in this week.</param>
    public static AnalyticsEvent CoreEventDayFinish(CoreEventDay day, ArticleProgress progress, int goldPoints, string detailsJson) =>
        Create(DetailType.CoreEventDayFinish)
            .AddData("source", day.Data.name)
            .AddData("source_id", day.Data.itemId)
            .AddData("source_extra", day.Number)
            .AddData("score_1", goldPoints)
            .AddData("score_2", progress.awardIndex)
            .AddData("score_3", progress.points)
            .AddData("level", progress.startLevel)
            .AddData("details", detailsJson);

    /// <summary>Creates the analytics event for an action that has brought points. If several rules gave some, each of them has its own event.</summary>
    /// <param name="action">The action, as the rule describes it.</param>
    /// <param name="allPoints">The points from all rules.</param>
    /// <param name="progress">The player's points and steps on this day, after the action.</param>
    public static AnalyticsEvent CoreEventGetPoint(
        CoreEventDay day, CoreEventBehaviour.EventSourceData action, int allPoints, ArticleProgress progress, string detailsJson) =>
        Create(DetailType.CoreEventGetPoint)
            .AddData("source", action.source)
            .AddData("source_id", day.Data.itemId)
            .AddData("source_extra", day.Number)
            // The number of the step that the player has to complete next, from 1.
            .AddData("step", progress.awardIndex + 1)
            .AddData("item_id", action.itemId)
            .AddData("score_1", action.stackCount)
            .AddData("amount", allPoints)
            .AddData("amount_after", progress.points)
            .AddData("details", detailsJson);

    /// <summary>A day of the town week.</summary>
    /// <param name="Data">The record of the day.</param>
    /// <param name="Number">The number of the day in the week, from 1.</param>
    public readonly record struct CoreEventDay(CoreEventDayData Data, int Number);
}
