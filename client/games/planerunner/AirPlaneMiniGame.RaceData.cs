using System.Text.Encodings.Web;
using System.Text.Json;
using Corvane.Services;

namespace Corvane.Games;

// Describes what is counted during a race, and sends its start and end to analytics.
public sealed partial class AirPlaneMiniGame
{
    /// <summary>The result of a race, and what else analytics need to know about it.</summary>
    public sealed class RaceDataWrapper
    {
        /// <summary>The format for analytics, without unnecessary escapes. The names in it, such as <c>notBuy</c> and <c>x2</c>, must not change.</summary>
        static readonly JsonSerializerOptions Json = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

        /// <summary>The points of the race, including those that a booster has added by multiplying the points of flags.</summary>
        public int score;

        /// <summary>The points of the race without multipliers.</summary>
        public int coins;

        /// <summary>Whether the player had won the previous race. The points of this race are then doubled.</summary>
        public bool lastWon;

        /// <summary>The boosters that the plane has picked up, in the order in which it first picked them up. Each booster is listed once.</summary>
        public readonly List<BoosterCellBehaviour> boosters = [];

        /// <summary>How often the player has continued the race after a crash.</summary>
        public int boughtLives;

        /// <summary>The time that the plane has flown, in seconds.</summary>
        public float raceDurations;

        /// <summary>How often a booster was picked up.</summary>
        public int gettedBoosters;

        /// <summary>All crashes of the race, the last one on top.</summary>
        public readonly Stack<CollisionData> collisionsData = [];

        public readonly PerformanceData performanceData = new();

        /// <summary>The crashes as JSON: the one that has ended the race, or null, and those after which the player has continued.</summary>
        public string AnalyticsCollisionData => JsonSerializer.Serialize(
            new { notBuy = collisionsData.SkipLast(boughtLives).FirstOrDefault(), buy = collisionsData.TakeLast(boughtLives) }, Json);

        public string AnalyticsDetailsData(string? eventGuid) => JsonSerializer.Serialize(
            new { boost = new { x2 = gettedBoosters }, performance = performanceData.AnalitycsData, minievent_guid = eventGuid }, Json);
    }

    /// <param name="passedPercentage">How much of the track the plane had passed, in percent.</param>
    /// <param name="segmentName">The name of the track section that had come into view last.</param>
    /// <param name="obstacleName">The name of the obstacle's model.</param>
    public sealed record CollisionData(int passedPercentage, string segmentName, string obstacleName);

    int PointsFactor => RaceData.lastWon ? TLEEventPromoProgress.StreakFactor : 1;

    public void TrackStart() => AnalyticsEvent.PlaneMiniGamePlayStart(new()
    {
        Amount = PointsFactor,
        EventId = _behaviour.Data.itemId,
        LevelIndex = Race.CurrentLevelIndex,
        LevelSeed = Race.Seed,
        Step = Race.PlayerStage,
        Details = _behaviour.Progress!.AnalyticsGuidJson,
    }).ClientTrack();

    /// <summary>Sends the analytics event for the end of the race, including the memory that the game uses now.</summary>
    /// <param name="currentScore">The player's score in the event after this race.</param>
    /// <param name="raceIndex">The index of the track or, if the race wasn't won, the event's current level.</param>
    public void CreateEndGameAnalyticEvent(int currentScore, RaceResult raceResult, int raceIndex)
    {
        RaceData.performanceData.TrackFinishMemory();
        var progress = _behaviour.Progress!;
        var race = new AnalyticsEvent.PlaneMiniGameRaceData
        {
            RaceIndex = raceIndex,
            CurrentStageCount = progress.CurrentStage,
            LevelSeed = Race.Seed,
            EventId = _behaviour.Data.itemId,
            AverageSpeed = LevelFetcher.AverageSpeed,
            Score = RaceData.score,
            Coins = RaceData.coins,
            BoughtMoves = RaceData.boughtLives,
            ScoreGain = PointsFactor,
            Duration = (int)MathF.Round(RaceData.raceDurations),
            RaceResult = $"{raceResult}",
            DetailsJson = RaceData.AnalyticsDetailsData(progress.AnalyticsGuid),
            CollisionsJson = RaceData.AnalyticsCollisionData,
        };
        // A player who isn't on the leaderboard has the place -1.
        int place = _behaviour.Leaderboard?.TryGetPlayerRank(Profile.current?.id, out int rank) == true ? rank : -1;
        var leaderboard = new AnalyticsEvent.MiniGameLeaderboardData { RatingPlace = place, RatingBucket = progress.Leaderboard };
        AnalyticsEvent.PlaneMiniGamePlayFinish(race, leaderboard, currentScore).ClientTrack();
    }
}
