namespace Corvane;

// Rounds of the sorting puzzle, in its yard and in its event.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent BlastPlayStart(BlastLevel level) => Create(DetailType.BlastPlayStart).AddData("id", (int)level.data.itemId);

    /// <param name="level">Before it is completed.</param>
    /// <param name="duration">How long it was played.</param>
    /// <param name="madeMoves">Taps that took something.</param>
    /// <param name="boughtMoves">Moves, not purchases.</param>
    public static AnalyticsEvent BlastPlayFinish(BlastLevel level, Duration duration, int madeMoves, int boughtMoves) => Create(DetailType.BlastPlayFinish)
        .AddData("id", (int)level.data.itemId)
        .AddData("duration", duration)
        .AddData("result", level.CanComplete ? "win" : "fail")
        .AddData("start_moves", level.data.movesLimit)
        .AddData("end_moves", level.moves)
        .AddData("made_moves", madeMoves)
        .AddData("bought_moves", boughtMoves)
        .AddData("details", AnalyticsBlastDetails.ToJsonString(level));

    public static AnalyticsEvent BlastMiniGamePlayStart(BlastMiniGamePlayStartData data) => Create(DetailType.BlastMiniGamePlayStart)
        .AddData("source_extra", data.LevelIndex)
        .AddData("item_id", data.LevelItemId)
        .AddData("step", data.Step)
        .AddData("source", data.Source)
        .AddData("amount", data.StreakMultiplier)
        .AddData("start_moves", data.StartMoves)
        .AddData("details", data.DetailsJson);

    /// <param name="data">How it went.</param>
    /// <param name="place">The player's, among others.</param>
    /// <param name="currentScore">Of the event.</param>
    public static AnalyticsEvent BlastMiniGamePlayFinish(BlastMiniGameData data, MiniGameLeaderboardData place, int currentScore) => Create(DetailType.BlastMiniGamePlayFinish)
        .AddData("source_extra", data.LevelIndex)
        .AddData("item_id", data.LevelItemId)
        .AddData("step", data.CurrentStageCount)
        .AddData("source", data.LevelDetails)
        .AddData("result", data.Result)
        .AddData("score_1", data.ScoreLevel)
        .AddData("score_2", data.ScoreLevelWithStreak)
        .AddData("score_3", currentScore)
        .AddData("score_4", data.StreakCount)
        .AddData("amount", data.StreakMultiplier)
        .AddData("bought_moves", data.BoughtMoves)
        .AddData("start_moves", data.StartMoves)
        .AddData("end_moves", data.EndMoves)
        .AddData("made_moves", data.MadeMoves)
        .AddData("duration", data.Duration)
        .AddData("details", data.DetailsJson)
        .AddRating(place);

    AnalyticsEvent AddRating(MiniGameLeaderboardData place) => AddData("rating_place", place.RatingPlace + 1).AddData("rating_table_id", place.RatingBucket);

    public sealed class BlastMiniGamePlayStartData
    {
        public int LevelIndex;
        public ItemId LevelItemId;
        public int Step;
        public string Source = "";
        public float StreakMultiplier;
        public int StartMoves;
        public string DetailsJson = "";
    }

    public sealed class BlastMiniGameData
    {
        public int LevelIndex;
        public ItemId LevelItemId;
        public int CurrentStageCount;
        public string LevelDetails = "";
        public Modules.Promotions.CompleteMinigame.Result Result;
        public int ScoreLevel, ScoreLevelWithStreak, StreakCount;
        public float StreakMultiplier;
        public int BoughtMoves, StartMoves, EndMoves, MadeMoves;
        public Duration Duration;
        public string DetailsJson = "";
    }

    public sealed class MiniGameLeaderboardData
    {
        /// <summary>The winner's is 0.</summary>
        public int RatingPlace;

        public string? RatingBucket;
    }
}
