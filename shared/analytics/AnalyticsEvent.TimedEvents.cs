namespace Corvane;

// Analytics events about timed events of all kinds, and about the days of the town week.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event for the start of a timed event.</summary>
    /// <param name="season">The id of the event run.</param>
    /// <param name="id">The id of the event.</param>
    /// <param name="number">The number of the run in the event's schedule, or -1 if the run isn't scheduled.</param>
    /// <param name="details">Further details, as JSON.</param>
    public static AnalyticsEvent MiniGameStart(string? season, ItemId id, MiniGameType type, int number, string? details) =>
        MiniGame(DetailType.MiniGameStart, season, id, type).AddData("source_extra", number).AddData("details", details);

    public static AnalyticsEvent MiniGameFinish(string? season, ItemId id, MiniGameType type, string? details) =>
        MiniGame(DetailType.MiniGameFinish, season, id, type).AddData("details", details);

    /// <summary>Creates the analytics event for the start of a day of the town week.</summary>
    /// <param name="day">The day's newspaper article.</param>
    /// <param name="index">The index of the day.</param>
    /// <param name="left">The time until the day ends.</param>
    /// <param name="goldPoints">The golden points that the player has in this week.</param>
    /// <param name="details">Further details, as JSON.</param>
    public static AnalyticsEvent CoreEventDayStart(CoreEventDayData day, int index, Duration left, int goldPoints, string details) =>
        CoreEventDay(DetailType.CoreEventDayStart, day, index, left, goldPoints).AddData("details", details);

    /// <inheritdoc cref="CoreEventDayStart"/>
    /// <summary>Creates the analytics event for the end of a day of the town week.</summary>
    /// <param name="article">The player's progress on this day.</param>
    public static AnalyticsEvent CoreEventDayFinish(CoreEventDayData day, int index, int goldPoints, ArticleProgress article, string details) =>
        CoreEventDay(DetailType.CoreEventDayFinish, day, index, null, goldPoints)
            .AddData("score_2", article.awardIndex)
            .AddData("score_3", article.points)
            .AddData("level", article.startLevel)
            .AddData("details", details);

    /// <summary>Creates the analytics event for an action that has brought points in the town week.</summary>
    /// <param name="source">The action, and the points that it has brought.</param>
    /// <param name="article">The player's progress on this day, including these points.</param>
    /// <param name="day">The id of the day's record.</param>
    /// <param name="index">The index of the day.</param>
    /// <param name="amount">The points from all rules that applied to the action.</param>
    /// <param name="details">Further details, as JSON.</param>
    public static AnalyticsEvent CoreEventGetPoint(
        CoreEventBehaviour.EventSourceData source, ArticleProgress article, ItemId day, int index, int amount, string details) =>
        Create(DetailType.CoreEventGetPoint)
            .AddData("source", source.source)
            .AddDay(day, index)
            // The next step, counted from 1 like the days.
            .AddData("step", article.awardIndex + 1)
            .AddData("item_id", source.itemId)
            .AddData("score_1", source.stackCount)
            .AddData("amount", amount)
            .AddData("amount_after", article.points)
            .AddData("details", details);

    static AnalyticsEvent MiniGame(DetailType detail, string? season, ItemId id, MiniGameType type) =>
        Create(detail).AddData("item_id", id).AddData("source", type).AddData("source_id", season);

    static AnalyticsEvent CoreEventDay(DetailType detail, CoreEventDayData day, int index, Duration? left, int goldPoints) => Create(detail)
        .AddData("source", day.name)
        .AddDay(day.itemId, index)
        .AddData("duration", left?.value)
        .AddData("score_1", goldPoints);

    /// <summary>Adds a day of the town week. Analytics count the days from 1.</summary>
    AnalyticsEvent AddDay(ItemId day, int index) => AddData("source_id", day).AddData("source_extra", index + 1);
}
