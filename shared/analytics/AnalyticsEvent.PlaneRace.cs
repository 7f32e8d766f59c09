/*
 * Turns the start and the result of a race into analytics events. The caller fills a plain data
 * object and passes it to the matching factory method, which reads the fields during the call, so
 * they must be set before. Both events share names such as "step_id", but "amount" comes from
 * Amount at the start and from ScoreGain at the finish.
 */
namespace Corvane;

// Analytics events about the river race.
public sealed partial class AnalyticsEvent
{
    /// <summary>
    /// The level's seed goes out as "step_id", as in the finish event, so equal seeds give both
    /// events the same value there.
    /// </summary>
    public static AnalyticsEvent PlaneMiniGamePlayStart(PlaneMiniGamePlayStartData data) => Create(DetailType.PlaneMiniGamePlayStart)
        .AddData("source_extra", data.LevelIndex)
        .AddData("step", data.Step)
        .AddData("step_id", data.LevelSeed)
        .AddData("item_id", data.EventId)
        .AddData("amount", data.Amount)
        .AddData("details", data.Details);

    /// <summary>Creates the analytics event for the result of a race.</summary>
    /// <param name="race">The result of the race.</param>
    /// <param name="leaderboard">The player's place on the leaderboard.</param>
    /// <param name="currentScore">The player's total score in the event.</param>
    public static AnalyticsEvent PlaneMiniGamePlayFinish(PlaneMiniGameRaceData race, MiniGameLeaderboardData leaderboard, int currentScore) =>
        Create(DetailType.PlaneMiniGamePlayFinish)
            .AddData("source_extra", race.RaceIndex)
            .AddData("step", race.CurrentStageCount)
            .AddData("step_id", race.LevelSeed)
            .AddData("item_id", race.EventId)
            .AddData("result", race.RaceResult)
            .AddData("score_1", race.Score)
            .AddData("score_2", currentScore)
            .AddData("score_3", race.Coins)
            .AddData("bought_moves", race.BoughtMoves)
            .AddData("amount", race.ScoreGain)
            .AddData("duration", race.Duration)
            .AddData("details", race.DetailsJson)
            .AddData("position", race.CollisionsJson)
            .AddData("speed", race.AverageSpeed)
            .AddRating(leaderboard);

    public sealed class PlaneMiniGamePlayStartData
    {
        public int LevelIndex;
        public int Step;
        public int LevelSeed;
        public ItemId EventId;
        public int Amount;
        public string Details = "";
    }

    public sealed class PlaneMiniGameRaceData
    {
        public int RaceIndex, CurrentStageCount, LevelSeed;
        public ItemId EventId;
        public float AverageSpeed;
        /// <summary>
        /// Score becomes "score_1" and Coins "score_3"; "score_2" is the event total, which the
        /// caller passes separately.
        /// </summary>
        public int Score, Coins, BoughtMoves, ScoreGain, Duration;
        /// <summary>
        /// Both JSON texts are added as they are, so the caller must serialize them first;
        /// CollisionsJson goes out as "position".
        /// </summary>
        public string RaceResult = "", DetailsJson = "", CollisionsJson = "";
    }
}
