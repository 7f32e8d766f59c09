using Corvane.Events;
using Corvane.Gui.Games;

namespace Corvane.Games;

/// <summary>A race that the player has won. The device stores it until the server has received its result, in case the connection is lost.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class WonRace
{
    /// <summary>The maximum number of attempts to send the result. If the server refuses the result, each attempt ends the connection.</summary>
    const int MostAttempts = 3;

    /// <summary>The ID of the event in which the race was won. Each run of the event has its own ID. Null if this object stores no race.</summary>
    public string? run;

    public int attempts;
    public int score;
    public int levelIndex;
    public bool canRestoreExtraLife;

    /// <summary>Whether the player had won the previous race, so that the points of this race are doubled.</summary>
    public bool lastWon;

    public static Task<Promotions.CompleteMinigameResponse> StoreAndSend(PlaneEventPromoBehaviour promo, AirPlaneMiniGame game)
    {
        var race = Storage.Player();
        race.run = promo.Progress!.guid;
        race.attempts = 0;
        race.score = game.RaceData.score;
        race.lastWon = game.Race.LastGameWon;
        race.levelIndex = game.LevelFetcher.CurrentLevelIndex;
        race.canRestoreExtraLife = game.Race.CanRestoreExtraLife;
        return race.Send(promo);
    }

    /// <summary>Sends the result of a won race if that has failed before. Then shows the race's points and awards.</summary>
    /// <returns>Null if no result is waiting to be sent.</returns>
    public static Task? TrySendAgain()
    {
        // While the game is closing, the player may already be logged out.
        if (LocalStorage.Player == null)
            return null;
        var race = Storage.Player();
        var promo = PromoSystem.AllEvents.OfType<PlaneEventPromoBehaviour>().FirstOrDefault(race.IsMissingIn);
        return promo == null ? null : race.SendAgain(promo);
    }

    /// <summary>Returns whether the race was won in this event, and its result must still be sent.</summary>
    /// <remarks>If the event is already at the next level, the server has received the result, and only its response was lost.</remarks>
    bool IsMissingIn(PlaneEventPromoBehaviour promo) =>
        run != null && attempts < MostAttempts
        && promo is { CanCount: true, Progress: { } progress }
        && progress.guid == run && progress.CurrentLevelIndex <= levelIndex;

    async Task SendAgain(PlaneEventPromoBehaviour promo) => await promo.ShowScreenWithGameResult(await Send(promo));

    async Task<Promotions.CompleteMinigameResponse> Send(PlaneEventPromoBehaviour promo)
    {
        attempts++;
        LocalStorage.Save();
        var response = await new Promotions.CompleteMinigame
        {
            data = promo.Data,
            result = Promotions.CompleteMinigame.Result.Win,
            score = GetScoreFor(promo.Progress!),
            levelIndex = levelIndex,
            canRestoreExtraLife = canRestoreExtraLife,
        };
        // If the program closes before this is saved, IsMissingIn recognizes that the server has received the result.
        run = null;
        return response;
    }

    /// <summary>Returns the score to send. The server accepts any score, and doubles it if the player had also won the previous race.</summary>
    int GetScoreFor(TLEEventPromoProgress progress)
    {
        // If the player has logged in again since the race began, the server has counted it as lost. It then doesn't double the points, so the client does.
        bool hasLostStreak = lastWon && !progress.LastGameWon;
        return hasLostStreak ? WalletMath.Multiply(score, TLEEventPromoProgress.StreakFactor) : score;
    }

    /// <summary>The stored race. Its key in the file is the name of the race's screen.</summary>
    sealed class Storage : LocalStorage.LocalStorageData<PlaneMiniGameScreen, WonRace>;
}
