using Cheats.Widgets;
using Corvane;
using Corvane.Events;
using Corvane.Games;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Services;
using Corvane.Story;

namespace Cheats;

// Commands for events and their mini-games. The attributes' texts describe the example calls in the list that Help returns.
public static partial class AltCommands
{
    const string NoEvents = "No active events";

    [AltVorn("Add lives example")]
    public static void AddMiniGameLives(int livesAmount)
    {
        if (GetEvent<IEventWithCostBehaviour>() is { } promo)
            Send(new Cheat.Award { values = [promo.EventWithCost.EventCurrencyCost.WithAmount(livesAmount)] }, "Add lives", livesAmount).Forget();
    }

    [AltVorn("Reset lives example")]
    public static void ResetMiniGameLives()
    {
        if (GetEvent<IEventWithCostBehaviour>() is { } promo)
            Send(new Cheat.Spend { values = [promo.Life] }, "Reset lives", promo.Life.amount).Forget();
    }

    /// <summary>Adds points to the current time-limited event (TLE), and shows the result on its screen.</summary>
    [AltVorn("Add score example")]
    public static void AddMiniGameScore(int score) => Start(async () =>
    {
        if (score < 1)
        {
            Log("Score should be positive");
            return;
        }
        if (GetEvent<TLEEventPromoBehaviour>() is not { } promo)
            return;
        var response = await new Cheat.AddTLEEventScore { data = promo.Data, amount = score };
        if (ScreenController.Instance.GetTopScreen<MinigamesMainScreen>() is { } screen)
            await screen.Setup(new MinigamesMainScreen.Data { promo = promo, gameResult = response });
        else
            await promo.ShowScreenWithGameResult(response);
    });

    /// <summary>Adds players to the leaderboard of the first event that has one.</summary>
    [AltVorn("Add players example")]
    public static void AddRandomPlayersInLeaderboard(int playersCount) => Start(async () =>
    {
        // This window is never shown. It only sends the requests.
        var service = new TLECheatsScreen();
        await service.UpdateEvents();
        if (service.Events is [var first, ..])
            await service.AddRandomPlayers(first, playersCount);
        else
            Log(NoEvents);
        DebugView.Collapse();
    });

    /// <summary>Ends the current race as won, with this number of points.</summary>
    [AltVorn("Complete plane miniGame example")]
    public static void CompletePlaneMiniGameLevel(int score) => GetRace().CompleteLevel(score);

    [AltVorn("Start level example")]
    public static void StartMiniGamePlaneLevel(int seed, int level, int stage) => PlaneMiniGameCheats.StartLevel(seed, level, stage).Forget();

    /// <summary>Starts a booster in the current race.</summary>
    /// <param name="boosterIndex">The index of the booster among those of the race.</param>
    [AltVorn("Set booster example")]
    public static void SetBoostersPlaneMiniGame(int boosterIndex) => GetRace().StartBooster(boosterIndex);

    /// <summary>Completes the current level of The Great Sort.</summary>
    /// <param name="movesCount">The number of moves that the player has left at the end. With 0, the player wins with the last move.</param>
    [AltVorn("Complete blast miniGame example")]
    public static void CompleteBlastMiniGameLevel(int movesCount) => Start(async () =>
    {
        if (GetBlastEvent() is not { } promo)
            return;
        bool canComplete = movesCount == 0 || await TrySetEventBlastMoves(promo, movesCount);
        if (canComplete)
            await new Cheat.CompleteEventBlastLevel { data = promo.Data, lastMove = movesCount == 0 };
    });

    /// <summary>Starts a level of The Great Sort.</summary>
    /// <param name="levelIndex">The index of the level among those of the same complexity.</param>
    /// <param name="complexity">The difficulty of the level, or -1 for the levels with which the event begins.</param>
    [AltVorn("Start blast level example")]
    public static void StartMiniGameBlastLevel(int levelIndex, int complexity) => Start(async () =>
    {
        if (GetBlastEvent() is not { } promo || GetLevels(promo.Data, complexity) is not { } levels)
            return;
        if (levelIndex < 0 || levelIndex >= levels.Length)
        {
            Log($"Incorrect level index: {levelIndex}, level count: {levels.Length}");
            return;
        }
        if (!promo.CanPlayEvent)
            await new Cheat.Award { values = [promo.Data.eventCurrencyCost] };
        promo.PlayMinigame().Forget();
        var board = await TutorialHelpers.WaitForScreen<BlastEventScreen>(active: true);
        await board.CheatSetLevel(levels[levelIndex], complexity);
    });

    [AltVorn("Set moves on blast level example")]
    public static void SetMovesMiniGameBlastLevel(int movesCount)
    {
        if (GetBlastEvent() is { } promo)
            TrySetEventBlastMoves(promo, movesCount).Forget();
    }

    /// <summary>Returns the levels of The Great Sort with this complexity, or null if it doesn't exist.</summary>
    static BlastLevelData[]? GetLevels(BlastEventData data, int complexity)
    {
        if (complexity == EventBlastLevel.NoComplexity)
            return data.startLevels;
        int hardest = (int)Enum.GetValues<BlastEventLevelPoolData.Complexity>()[^1];
        if (complexity >= 0 && complexity <= hardest)
            return [.. data.levelPoolData!.levelPoolSettings[complexity].levels.Select(item => item.levelData!)];
        Log($"Complexity cannot be less than -1 and more than {hardest}");
        return null;
    }

    static async Task<bool> TrySetEventBlastMoves(BlastEventPromoBehaviour promo, int movesCount)
    {
        if (movesCount < 0)
        {
            Log("Moves cannot be negative");
            return false;
        }
        await new Cheat.SetEventBlastMoves { data = promo.Data, moves = movesCount };
        return true;
    }

    static BlastEventPromoBehaviour? GetBlastEvent() => GetEvent<BlastEventPromoBehaviour>("Blast Event not active");

    static T? GetEvent<T>(string otherwise = NoEvents) where T : class
    {
        var promo = PromoSystem.ActiveGameEvents.OfType<T>().FirstOrDefault();
        if (promo == null)
            Log(otherwise);
        return promo;
    }

    static PlaneMiniGameScreen GetRace() =>
        ScreenController.Instance.GetTopScreen<PlaneMiniGameScreen>() ?? throw new InvalidOperationException("No race is running.");
}
