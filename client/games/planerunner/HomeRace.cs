using Corvane.Events;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Games;

/// <summary>A race that is home. The device keeps it until the server has counted it, so that neither a lost connection nor the end of the game takes its flags.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class HomeRace
{
    /// <summary>What the server refuses ends the connection, and mustn't do so for ever.</summary>
    const int MostAttempts = 3;

    /// <summary>The run of the event that it was flown in; null for no race.</summary>
    public string? run;

    public int attempts;
    public int score;
    public int levelIndex;
    public bool canRestoreExtraLife;

    /// <summary>The race before was won, so this one counts double.</summary>
    public bool lastWon;

    /// <summary>The plane has come home.</summary>
    public static Task<Promotions.CompleteMinigameResponse> Count(PlaneEventPromoBehaviour promo, AirPlaneMiniGame game)
    {
        var race = Storage.Player();
        (race.run, race.attempts) = (promo.Progress!.guid, 0);
        (race.score, race.lastWon) = (game.RaceData.score, game.Race.LastGameWon);
        (race.levelIndex, race.canRestoreExtraLife) = (game.LevelFetcher.CurrentLevelIndex, game.Race.CanRestoreExtraLife);
        return race.Send(promo);
    }

    /// <summary>Shows what a race has brought that couldn't be counted when it ended.</summary>
    /// <returns>Null when there is none.</returns>
    public static Task? TryCountLater()
    {
        // The player may be gone already when the game ends.
        if (LocalStorage.Player == null)
            return null;
        var race = Storage.Player();
        return PromoSystem.AllEvents.OfType<PlaneEventPromoBehaviour>().FirstOrDefault(race.IsOpen) is { } promo ? race.CountLater(promo) : null;
    }

    /// <remarks>The answer may have been lost, but a race that has counted leads on to the next level.</remarks>
    bool IsOpen(PlaneEventPromoBehaviour promo) => run != null && attempts < MostAttempts && promo is { CanCount: true, Progress: { } progress } && progress.guid == run && progress.CurrentLevelIndex <= levelIndex;

    async Task CountLater(PlaneEventPromoBehaviour promo) => await promo.ShowScreenWithGameResult(await Send(promo));

    async Task<Promotions.CompleteMinigameResponse> Send(PlaneEventPromoBehaviour promo)
    {
        attempts++;
        LocalStorage.Save();
        // A restart has ended the streak that would have doubled it.
        bool hasLostStreak = lastWon && !promo.Progress!.LastGameWon;
        var response = await new Promotions.CompleteMinigame
        {
            data = promo.Data,
            result = Promotions.CompleteMinigame.Result.Win,
            score = hasLostStreak ? WalletMath.Multiply(score, 2) : score,
            levelIndex = levelIndex,
            canRestoreExtraLife = canRestoreExtraLife,
        };
        run = null;
        return response;
    }

    sealed class Storage : LocalStorage.LocalStorageData<PlaneMiniGameScreen, HomeRace>;
}
