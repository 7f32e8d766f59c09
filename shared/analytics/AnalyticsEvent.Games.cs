namespace Corvane;

// What happens in the games of the town.
public sealed partial class AnalyticsEvent
{
    /// <summary>A round of the tile puzzle begins.</summary>
    public static AnalyticsEvent BlastPlayStart(BlastLevel level) => Create(DetailType.BlastPlayStart).AddData("id", (int)level.data.itemId);

    /// <summary>It has ended, one way or the other.</summary>
    public static AnalyticsEvent BlastPlayFinish(BlastLevel level, Duration duration, int madeMoves, int boughtMoves) => Create(DetailType.BlastPlayFinish)
        .AddData("id", (int)level.data.itemId)
        .AddData("duration", duration)
        .AddData("result", level.CanComplete ? "win" : "fail")
        .AddData("start_moves", level.data.movesLimit)
        .AddData("end_moves", level.moves)
        .AddData("made_moves", madeMoves)
        .AddData("bought_moves", boughtMoves)
        .AddData("details", AnalyticsBlastDetails.ToJsonString(level));
}
