namespace Corvane;

// Analytics events about rounds of the sorting puzzle, in the sorting yard and in timed events.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent BlastPlayStart(BlastLevel level) => Create(DetailType.BlastPlayStart).AddData("id", (int)level.data.itemId);

    /// <summary>Creates the analytics event for the end of a round in the sorting yard.</summary>
    /// <param name="level">The level with the progress of this round. Send the event before the progress is reset.</param>
    /// <param name="duration">The duration of the round.</param>
    /// <param name="madeMoves">The number of moves that removed tiles.</param>
    /// <param name="boughtMoves">The number of additional moves that the player bought.</param>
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

    /// <summary>Creates the analytics event for the end of a round in a timed event.</summary>
    /// <param name="data">The result of the round.</param>
    /// <param name="leaderboard">The player's place on the leaderboard.</param>
    /// <param name="currentScore">The player's total score in the event.</param>
    public static AnalyticsEvent BlastMiniGamePlayFinish(BlastMiniGameData data, MiniGameLeaderboardData leaderboard, int currentScore) =>
        Create(DetailType.BlastMiniGamePlayFinish)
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
            .AddRating(leaderboard);

    AnalyticsEvent AddRating(MiniGameLeaderboardData leaderboard) =>
        AddData("rating_place", leaderboard.RatingPlace + 1).AddData("rating_table_id", leaderboard.RatingBucket);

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
        /// <summary>The player's place on the leaderboard. The best player has place 0.</summary>
        public int RatingPlace;

        public string? RatingBucket;
    }
}
