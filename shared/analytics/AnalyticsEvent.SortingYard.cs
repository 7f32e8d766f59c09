namespace Corvane;

// Analytics events about rounds of the sorting puzzle in the sorting yard.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent BlastPlayStart(BlastLevel level) => Create(DetailType.BlastPlayStart).AddData("id", (int)level.data.itemId);

    /// <summary>Creates the analytics event for the end of a round.</summary>
    /// <param name="level">The level with the progress of this round. Send the event before the progress is reset.</param>
    /// <param name="duration">The duration of the round.</param>
    /// <param name="madeMoves">The number of moves that removed tiles.</param>
    /// <param name="boughtMoves">The number of additional moves that the player got, for diamonds or for a rewarded video.</param>
    public static AnalyticsEvent BlastPlayFinish(BlastLevel level, Duration duration, int madeMoves, int boughtMoves) =>
        Create(DetailType.BlastPlayFinish)
            .AddData("id", (int)level.data.itemId)
            .AddData("duration", duration)
            .AddData("result", level.CanComplete ? "win" : "fail")
            .AddData("start_moves", level.data.movesLimit)
            .AddData("end_moves", level.moves)
            .AddData("made_moves", madeMoves)
            .AddData("bought_moves", boughtMoves)
            .AddData("details", AnalyticsBlastDetails.ToJsonString(level));
}
