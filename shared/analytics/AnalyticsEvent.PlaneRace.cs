namespace Corvane;

// Races of the plane.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent PlaneMiniGamePlayStart(PlaneMiniGamePlayStartData data) => Create(DetailType.PlaneMiniGamePlayStart)
        .AddData("source_extra", data.LevelIndex)
        .AddData("step", data.Step)
        .AddData("step_id", data.LevelSeed)
        .AddData("item_id", data.EventId)
        .AddData("amount", data.Amount)
        .AddData("details", data.Details);

    /// <param name="race">How it went.</param>
    /// <param name="place">The player's, among others.</param>
    /// <param name="currentScore">Of the event.</param>
    public static AnalyticsEvent PlaneMiniGamePlayFinish(PlaneMiniGameRaceData race, MiniGameLeaderboardData place, int currentScore) => Create(DetailType.PlaneMiniGamePlayFinish)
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
        .AddData("rating_place", place.RatingPlace + 1)
        .AddData("rating_table_id", place.RatingBucket);

    /// <param name="level">Races won.</param>
    /// <param name="stage">Awards reached.</param>
    /// <param name="id">The event.</param>
    /// <param name="amount">Lives that were bought.</param>
    /// <param name="details">More, as JSON.</param>
    public static AnalyticsEvent PlaneMiniGameBuyLifeTicket(int level, int stage, ItemId id, int amount, string details) => Create(DetailType.PlaneMiniGameBuyLifeTicket)
        .AddData("source_extra", level)
        .AddData("step", stage)
        .AddData("item_id", id)
        .AddData("amount", amount)
        .AddData("details", details);

    /// <summary>What the player has answered after a crash.</summary>
    /// <param name="level">Races won.</param>
    /// <param name="stage">Awards reached.</param>
    /// <param name="id">The event.</param>
    /// <param name="amount">How often this race went on before.</param>
    /// <param name="screen">What the player could lose.</param>
    /// <param name="result">The answer.</param>
    /// <param name="motivation">1 when the player had been told what they would lose.</param>
    /// <param name="details">More, as JSON.</param>
    public static AnalyticsEvent PlaneMiniGameWindowExtraLife(int level, int stage, ItemId id, int amount, string screen, string result, int motivation, string details) =>
        Create(DetailType.PlaneMiniGameWindowExtraLife)
            .AddData("source_extra", level)
            .AddData("step", stage)
            .AddData("item_id", id)
            .AddData("action_id", screen)
            .AddData("result", result)
            .AddData("step_id", motivation)
            .AddData("amount", amount)
            .AddData("details", details);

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
        public int Score, Coins, BoughtMoves, ScoreGain, Duration;
        public string RaceResult = "", DetailsJson = "", CollisionsJson = "";
    }
}
