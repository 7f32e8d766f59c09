using System.Text.Encodings.Web;
using System.Text.Json;

namespace Corvane.Games;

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

        /// <summary>Returns the boosters and the performance as JSON.</summary>
        public string AnalyticsDetailsData(string? eventGuid) => JsonSerializer.Serialize(
            new { boost = new { x2 = gettedBoosters }, performance = performanceData.AnalitycsData, minievent_guid = eventGuid }, Json);
    }

    /// <param name="passedPercentage">How much of the track the plane had passed, in percent.</param>
    /// <param name="segmentName">The name of the track section that had come into view last.</param>
    /// <param name="obstacleName">The name of the obstacle's model.</param>
    public sealed record CollisionData(int passedPercentage, string segmentName, string obstacleName);
}
