using System.Text.Encodings.Web;
using System.Text.Json;
using Corvane.Services;

namespace Corvane.Games;

// What is known of a race when it is over.
public sealed partial class AirPlaneMiniGame
{
    public enum RaceResult
    {
        Win = 0,
        Fail = 1,
        Quit = 2,
    }

    /// <summary>Tells the statistics how it went.</summary>
    /// <param name="currentScore">Of the event, with this race.</param>
    /// <param name="raceResult">How it ended.</param>
    /// <param name="raceIndex">Its place among the tracks.</param>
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
            AverageSpeed = RaceData.AverageSpeed,
            Score = RaceData.score,
            Coins = RaceData.coins,
            BoughtMoves = RaceData.boughtLives,
            ScoreGain = RaceData.lastWon ? 2 : 1,
            Duration = (int)MathF.Round(RaceData.raceDurations),
            RaceResult = $"{raceResult}",
            DetailsJson = RaceData.AnalyticsDetailsData(progress.AnalyticsGuid),
            CollisionsJson = RaceData.AnalyticsCollisionData,
        };
        var place = new AnalyticsEvent.MiniGameLeaderboardData
        {
            RatingPlace = _behaviour.Leaderboard?.TryGetPlayerRank(Profile.current?.id, out int rank) == true ? rank : -1,
            RatingBucket = progress.Leaderboard,
        };
        AnalyticsEvent.PlaneMiniGamePlayFinish(race, place, currentScore).ClientTrack();
    }

    public sealed class RaceDataWrapper
    {
        static readonly JsonSerializerOptions Json = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

        /// <summary>Flags, those that counted several times included.</summary>
        public int score;

        /// <summary>Flags.</summary>
        public int coins;

        /// <summary>The race before was won, so this one counts double.</summary>
        public bool lastWon;

        /// <summary>Each that was picked up, in that order.</summary>
        public readonly List<BoosterCellBehaviour> boosters = [];

        /// <summary>How often the race went on after a crash.</summary>
        public int boughtLives;

        /// <summary>Seconds that were flown.</summary>
        public float raceDurations;

        /// <summary>How often something was picked up that helps for a while.</summary>
        public int gettedBoosters;

        /// <summary>The last crash is on top.</summary>
        public readonly Stack<CollisionData> collisionsData = [];

        public readonly PerformanceData performanceData = new();

        /// <summary>Rows that were met, and the sum of their speeds.</summary>
        int _rows;
        float _speeds;

        public float AverageSpeed => _rows > 0 ? _speeds / _rows : 0;

        /// <summary>The crash that has ended the race, if one has, and those after which it went on.</summary>
        public string AnalyticsCollisionData
        {
            get
            {
                var crashes = collisionsData.ToArray();
                int open = crashes.Length == boughtLives ? 0 : 1;
                return JsonSerializer.Serialize(new { notBuy = open > 0 ? crashes.FirstOrDefault() : null, buy = crashes.Skip(open) }, Json);
            }
        }

        public void AddSpeed(float speed) => (_rows, _speeds) = (_rows + 1, _speeds + speed);

        public string AnalyticsDetailsData(string? eventGuid) =>
            JsonSerializer.Serialize(new { boost = new { x2 = gettedBoosters }, performance = performanceData.AnalitycsData, minievent_guid = eventGuid }, Json);
    }

    /// <param name="passedPercentage">Of the track.</param>
    /// <param name="segmentName">The piece of track that was coming.</param>
    /// <param name="obstacleName">What was hit.</param>
    public sealed record CollisionData(int passedPercentage, string segmentName, string obstacleName);

    /// <summary>How well the player's device could show the race.</summary>
    public sealed class PerformanceData
    {
        const float MbytesToBytesCoeff = 1048576;

        // The longest races take less than two minutes.
        readonly List<float> _fpsList = new(256);
        int _startMemory, _finishMemory;

        public object AnalitycsData
        {
            get
            {
                if (_fpsList.Count == 0)
                    return new { };
                _fpsList.Sort();
                float half = (_fpsList.Count - 1) * .5f;
                float median = (_fpsList[(int)half] + _fpsList[(int)(half + .5f)]) * .5f;
                return new { startMemory = _startMemory, finishMemory = _finishMemory, medianFps = median, minFps = _fpsList[0] };
            }
        }

        static int Memory => (int)(Environment.WorkingSet / MbytesToBytesCoeff);

        public void TrackFps(float fps) => _fpsList.Add(fps);

        public void TrackStartMemory() => _startMemory = Memory;

        public void TrackFinishMemory() => _finishMemory = Memory;
    }
}
