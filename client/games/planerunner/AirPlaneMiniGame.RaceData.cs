using System.Text.Encodings.Web;
using System.Text.Json;
using Corvane.Services;

namespace Corvane.Games;

// Collects data about a race, for its result and for analytics.
public sealed partial class AirPlaneMiniGame
{
    public enum RaceResult
    {
        Win = 0,
        Fail = 1,
        Quit = 2,
    }

    /// <summary>Sends the analytics event for the end of the race.</summary>
    /// <param name="currentScore">The player's score in the event after a won race, or 0 after a lost one.</param>
    /// <param name="raceResult">How the race has ended.</param>
    /// <param name="raceIndex">The index of the track.</param>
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
        var leaderboard = new AnalyticsEvent.MiniGameLeaderboardData
        {
            RatingPlace = _behaviour.Leaderboard?.TryGetPlayerRank(Profile.current?.id, out int rank) == true ? rank : -1,
            RatingBucket = progress.Leaderboard,
        };
        AnalyticsEvent.PlaneMiniGamePlayFinish(race, leaderboard, currentScore).ClientTrack();
    }

    public sealed class RaceDataWrapper
    {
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

        /// <summary>The number of rows that have appeared, for <see cref="AverageSpeed"/>.</summary>
        int _rows;
        float _speeds;

        public float AverageSpeed => _rows > 0 ? _speeds / _rows : 0;

        /// <summary>The crashes as JSON: the one that has ended the race, if there was one, and those after which the player continued.</summary>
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

        public string AnalyticsDetailsData(string? eventGuid) => JsonSerializer.Serialize(
            new { boost = new { x2 = gettedBoosters }, performance = performanceData.AnalitycsData, minievent_guid = eventGuid }, Json);
    }

    /// <param name="passedPercentage">How much of the track the plane had passed, in percent.</param>
    /// <param name="segmentName">The name of the track section that had come into view last.</param>
    /// <param name="obstacleName">The name of the obstacle's model.</param>
    public sealed record CollisionData(int passedPercentage, string segmentName, string obstacleName);

    /// <summary>Measures the frame rate and the memory use during a race, for analytics.</summary>
    public sealed class PerformanceData
    {
        const float MbytesToBytesCoeff = 1048576;

        // Has room for one value per second. The longest races take less than two minutes.
        readonly List<float> _fpsList = new(256);
        int _startMemory, _finishMemory;

        /// <summary>The time and the number of frames since the frame rate was last recorded.</summary>
        float _measuredTime;
        int _frames;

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

        /// <summary>Counts a frame, and records the frame rate once per second.</summary>
        public void MeasurePerformance(float seconds)
        {
            _frames++;
            _measuredTime += seconds;
            if (_measuredTime < 1)
                return;
            TrackFps(_frames);
            _measuredTime = 0;
            _frames = 0;
        }

        public void TrackFps(float fps) => _fpsList.Add(fps);

        public void TrackStartMemory() => _startMemory = Memory;

        public void TrackFinishMemory() => _finishMemory = Memory;
    }
}
