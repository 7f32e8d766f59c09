namespace Corvane;

// Analytics events about the runs of timed events. Analytics call these events minigames, even if they contain no game. AnalyticsEvent.TownWeek.cs contains
// those about the single days of the town week.
public sealed partial class AnalyticsEvent
{
    /// <summary>Creates the analytics event to send when the player joins a run.</summary>
    /// <param name="runIndex">The index of the run in the event's schedule, or -1 if the run isn't scheduled.</param>
    public static AnalyticsEvent MiniGameStart(string? runId, ItemId eventId, MiniGameType type, int runIndex, string? detailsJson) =>
        CreateRun(DetailType.MiniGameStart, runId, eventId, type)
            .AddData("source_extra", runIndex)
            .AddData("details", detailsJson);

    /// <summary>Creates the analytics event to send when a run ends for the player.</summary>
    public static AnalyticsEvent MiniGameFinish(string? runId, ItemId eventId, MiniGameType type, string? detailsJson) =>
        CreateRun(DetailType.MiniGameFinish, runId, eventId, type)
            .AddData("details", detailsJson);

    static AnalyticsEvent CreateRun(DetailType detail, string? runId, ItemId eventId, MiniGameType type) =>
        Create(detail)
            .AddData("item_id", eventId)
            .AddData("source", type)
            .AddData("source_id", runId);
}
