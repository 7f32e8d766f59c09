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

    /// <summary>Creates the analytics event for the start of a round in a timed event.</summary>
    public static AnalyticsEvent BlastMiniGamePlayStart(BlastMiniGamePlayStartData data) =>
        CreateRound(DetailType.BlastMiniGamePlayStart, data.LevelIndex, data.LevelItemId, data.Step, data.Source)
            .AddData("amount", data.StreakMultiplier)
            .AddData("start_moves", data.StartMoves)
            .AddData("details", data.DetailsJson);

    /// <summary>Creates the analytics event for the end of a round in a timed event.</summary>
    /// <param name="data">The result of the round.</param>
    /// <param name="leaderboard">The player's place on the leaderboard.</param>
    /// <param name="currentScore">The player's total score in the event.</param>
    public static AnalyticsEvent BlastMiniGamePlayFinish(BlastMiniGameData data, MiniGameLeaderboardData leaderboard, int currentScore) =>
        CreateRound(DetailType.BlastMiniGamePlayFinish, data.LevelIndex, data.LevelItemId, data.CurrentStageCount, data.LevelDetails)
            .AddData("result", data.Result)
            // The points of this round without and with the bonus, all points in the event, and the victories in a row.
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

    /// <summary>Creates an analytics event with the values that the start and the end of a round in a timed event have in common.</summary>
    static AnalyticsEvent CreateRound(DetailType type, int levelIndex, ItemId level, int stage, string difficulty) => Create(type)
        .AddData("source_extra", levelIndex)
        .AddData("item_id", level)
        .AddData("step", stage)
        .AddData("source", difficulty);

    /// <summary>Adds the player's place on the leaderboard. The best player has place 1, and a player without a place 0.</summary>
    AnalyticsEvent AddRating(MiniGameLeaderboardData leaderboard) =>
        AddData("rating_place", leaderboard.RatingPlace + 1).AddData("rating_table_id", leaderboard.RatingBucket);

    /// <summary>The data of a round in a timed event that has just started.</summary>
    public sealed class BlastMiniGamePlayStartData
    {
        /// <summary>The number of levels that the player has left behind in this event.</summary>
        public int LevelIndex;

        public ItemId LevelItemId;

        /// <summary>The number of award stages that the player has reached.</summary>
        public int Step;

        /// <summary>The difficulty of the level, from <see cref="EventBlastLevel.GetComplexityName"/>.</summary>
        public string Source = "";

        /// <summary>The factor for the points after several victories in a row.</summary>
        public float StreakMultiplier;

        /// <summary>The number of moves with which the round starts.</summary>
        public int StartMoves;

        /// <summary>The result of <see cref="AnalyticsBlastEventDetails.CreateStartDetailsJson"/>.</summary>
        public string DetailsJson = "";
    }

    /// <summary>The data of a round in a timed event that has ended.</summary>
    /// <remarks>Some values have other names than in <see cref="BlastMiniGamePlayStartData"/>, but both events report them in the same way.</remarks>
    public sealed class BlastMiniGameData
    {
        /// <inheritdoc cref="BlastMiniGamePlayStartData.LevelIndex"/>
        public int LevelIndex;

        public ItemId LevelItemId;

        /// <summary>The number of award stages that the player has reached, including those reached with this round.</summary>
        public int CurrentStageCount;

        /// <inheritdoc cref="BlastMiniGamePlayStartData.Source"/>
        public string LevelDetails = "";

        public Modules.Promotions.CompleteMinigame.Result Result;

        /// <summary>The points for the round, without the bonus for several victories in a row.</summary>
        public int ScoreLevel;

        public int ScoreLevelWithStreak;

        /// <summary>The number of victories in a row, including this round.</summary>
        public int StreakCount;

        /// <inheritdoc cref="BlastMiniGamePlayStartData.StreakMultiplier"/>
        public float StreakMultiplier;

        public int BoughtMoves;

        /// <inheritdoc cref="BlastMiniGamePlayStartData.StartMoves"/>
        public int StartMoves;

        /// <summary>The number of moves that were left at the end.</summary>
        public int EndMoves;

        /// <summary>The number of moves that removed tiles.</summary>
        public int MadeMoves;

        public Duration Duration;

        /// <summary>The result of <see cref="AnalyticsBlastEventDetails.CreateFinishDetailsJson"/>.</summary>
        public string DetailsJson = "";
    }

    public sealed class MiniGameLeaderboardData
    {
        /// <summary>The player's place on the leaderboard. The best player has place 0, and a player without a place -1.</summary>
        public int RatingPlace;

        /// <summary>The id of the leaderboard, or null if the player hasn't joined one.</summary>
        public string? RatingBucket;
    }
}
