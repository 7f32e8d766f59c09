using Corvane.Services;

namespace Corvane.Games;

// Sends the results of a race to analytics, and measures how smoothly the game ran.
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
            AverageSpeed = LevelFetcher.AverageSpeed,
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

    /// <summary>Measures the frame rate and the memory use during a race.</summary>
    public sealed class PerformanceData
    {
        const float MbytesToBytesCoeff = 1048576;

        // Has room for one value per second. The longest races take less than two minutes.
        readonly List<float> _fpsList = new(256);
        int _startMemory, _finishMemory;

        /// <summary>The time and the number of frames since the frame rate was last recorded.</summary>
        float _measuredTime;
        int _frames;

        /// <summary>The memory in MB at the start and at the end, and the median and lowest frame rates. Empty if the race took less than a second.</summary>
        public object AnalitycsData
        {
            get
            {
                if (_fpsList.Count == 0)
                    return new { };
                float[] sorted = [.. _fpsList.Order()];
                float half = (sorted.Length - 1) * .5f;
                float median = (sorted[(int)half] + sorted[(int)(half + .5f)]) * .5f;
                return new { startMemory = _startMemory, finishMemory = _finishMemory, medianFps = median, minFps = sorted[0] };
            }
        }

        static int Memory => (int)(Environment.WorkingSet / MbytesToBytesCoeff);

        /// <summary>Counts a frame, and records the frame rate once per second.</summary>
        /// <param name="seconds">The duration of the frame.</param>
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
