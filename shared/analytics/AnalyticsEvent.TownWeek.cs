namespace Corvane;

// Analytics events about the days of the town week. On each day, certain actions bring points, and enough points complete a step. Each step brings a golden
// point, which counts for the whole week. The scores are only numbered, so their meaning depends on the analytics event.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event to send when the player opens the newspaper or earns points for the first time on a day.</summary>
    /// <param name="index">The index of the day in the week.</param>
    /// <param name="goldPoints">The golden points that the player has in this week.</param>
    public static AnalyticsEvent CoreEventDayStart(CoreEventDayData day, int index, Duration timeLeft, int goldPoints, string detailsJson) =>
        Create(DetailType.CoreEventDayStart)
            .AddData("source", day.name)
            .AddDay(day.itemId, index)
            .AddData("duration", timeLeft)
            .AddData("score_1", goldPoints)
            .AddData("details", detailsJson);

    /// <summary>Creates the analytics event for the end of a day. Only sent when the player takes part on a later day, or after the week's end.</summary>
    /// <param name="index">The index of the day in the week.</param>
    /// <param name="goldPoints">The golden points that the player has in this week.</param>
    /// <param name="progress">The player's points and steps on this day.</param>
    public static AnalyticsEvent CoreEventDayFinish(CoreEventDayData day, int index, int goldPoints, ArticleProgress progress, string detailsJson) =>
        Create(DetailType.CoreEventDayFinish)
            .AddData("source", day.name)
            .AddDay(day.itemId, index)
            .AddData("score_1", goldPoints)
            .AddData("score_2", progress.awardIndex)
            .AddData("score_3", progress.points)
            .AddData("level", progress.startLevel)
            .AddData("details", detailsJson);

    /// <summary>Creates the analytics event for an action that has brought points. If several rules gave some, each of them has its own event.</summary>
    /// <param name="action">The action, as the rule describes it.</param>
    /// <param name="progress">The player's points and steps on this day, after the action.</param>
    /// <param name="day">The id of the day's record.</param>
    /// <param name="index">The index of the day in the week.</param>
    /// <param name="allPoints">The points from all rules.</param>
    public static AnalyticsEvent CoreEventGetPoint(
        CoreEventBehaviour.EventSourceData action, ArticleProgress progress, ItemId day, int index, int allPoints, string detailsJson) =>
        Create(DetailType.CoreEventGetPoint)
            .AddData("source", action.source)
            .AddDay(day, index)
            // The number of the step that the player has to complete next, from 1.
            .AddData("step", progress.awardIndex + 1)
            .AddData("item_id", action.itemId)
            .AddData("score_1", action.stackCount)
            .AddData("amount", allPoints)
            .AddData("amount_after", progress.points)
            .AddData("details", detailsJson);

    /// <summary>Adds the id of a day's record, and the number of the day in the week, from 1.</summary>
    AnalyticsEvent AddDay(ItemId day, int index) => AddData("source_id", day).AddData("source_extra", index + 1);
}
