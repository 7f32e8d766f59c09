namespace Corvane.Games;

// Sends the result of a race to the server.
public sealed partial class AirPlaneMiniGame
{
    /// <summary>How a race has ended: at the finish, with a crash, or because the player has left it in flight. Analytics receive the names.</summary>
    public enum RaceResult { Win = 0, Fail = 1, Quit = 2 }

    /// <summary>Sends the result of the race to the server, and the end of the race to analytics.</summary>
    /// <returns>What the player gets for the race, which can be nothing. Null if the result must be sent again later.</returns>
    public async Task<Promotions.CompleteMinigameResponse?> CompleteMinigame(RaceResult result)
    {
        var noReward = new Promotions.CompleteMinigameResponse();
        if (!_behaviour.CanCount)
            return noReward;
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
            return isWon ? null : noReward;
        }
    }
}
