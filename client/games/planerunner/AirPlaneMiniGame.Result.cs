using Corvane.Services;

namespace Corvane.Games;

// Sends the result of a race to the server, and its start and end to analytics. AirPlaneMiniGame.RaceData.cs describes what is counted during the race.
public sealed partial class AirPlaneMiniGame
{
    /// <summary>The ways in which a race can end. Analytics receive their names.</summary>
    public enum RaceResult
    {
        Win = 0,

        /// <summary>The plane has crashed, and the race wasn't continued.</summary>
        Fail = 1,

        /// <summary>The player has left the race, although the plane could have flown on.</summary>
        Quit = 2,
    }

    /// <summary>The factor for the points of the race. The event doubles them if the player had won the previous race.</summary>
    int PointsFactor => RaceData.lastWon ? TLEEventPromoProgress.StreakFactor : 1;

    /// <summary>Sends the analytics event for the start of the race.</summary>
    public void TrackStart() => AnalyticsEvent.PlaneMiniGamePlayStart(new()
    {
        Amount = PointsFactor,
        EventId = _behaviour.Data.itemId,
        LevelIndex = Race.CurrentLevelIndex,
        LevelSeed = Race.Seed,
        Step = Race.PlayerStage,
        Details = _behaviour.Progress!.AnalyticsGuidJson,
    }).ClientTrack();

    /// <summary>Sends the result of the race to the server.</summary>
    /// <returns>What the player gets for the race, which can be nothing. Null if the result must be sent again later.</returns>
    public async Task<Promotions.CompleteMinigameResponse?> CompleteMinigame(RaceResult result)
    {
        if (!_behaviour.CanCount)
            return new();
        bool isWon = result == RaceResult.Win;
        // A won race can have a higher index than the event's current level, because tracks whose requirements the player doesn't meet are skipped.
        int raceIndex = isWon ? LevelFetcher.CurrentLevelIndex : _behaviour.Progress!.CurrentLevelIndex;
        try
        {
            var response = isWon
                ? await WonRace.StoreAndSend(_behaviour, this)
                : await new Promotions.CompleteMinigame { data = _behaviour.Data, result = Promotions.CompleteMinigame.Result.Failed, score = RaceData.score };
            CreateEndGameAnalyticEvent(response.CurrentScore, result, raceIndex);
            return response;
        }
        catch (Exception failure)
        {
            Log.Warning($"The result of the race ({result}) can't be sent: {failure.Message}");
            // WonRace sends a won race again. That isn't necessary for a lost one, because a race without a result counts as lost.
            return isWon ? null : new();
        }
    }

    /// <summary>Sends the analytics event for the end of the race, including the memory that the game uses now.</summary>
    /// <param name="currentScore">The player's score in the event after this race.</param>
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
