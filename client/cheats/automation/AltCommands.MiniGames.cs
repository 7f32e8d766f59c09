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

// Commands for events and their mini-games. If the event isn't running, they only log that. Those that need a running race fail without one.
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
        // The developers' window for events sends the requests, but isn't shown.
        var window = new TLECheatsScreen();
        await window.UpdateEvents();
        if (window.eventsId is [var first, ..])
            await window.AddRandomPlayers(first, playersCount);
        else
            Log(NoEvents);
        DebugView.Collapse();
    });

    /// <summary>Ends the current river race as won, with this number of points.</summary>
    [AltVorn("Complete plane miniGame example")]
    public static void CompletePlaneMiniGameLevel(int score) => GetRace().CompleteLevel(score);

    /// <summary>Starts a river race.</summary>
    /// <param name="seed">The seed of the random track. The same three numbers always give the same track.</param>
    /// <param name="level">The index of the track, from 0.</param>
    /// <param name="stage">The number of award stages that the player has supposedly reached. Tracks for other stages are skipped.</param>
    [AltVorn("Start level example")]
    public static void StartMiniGamePlaneLevel(int seed, int level, int stage) => PlaneMiniGameCheats.StartLevel(seed, level, stage).Forget();

    /// <param name="boosterIndex">The index of the booster among those of the current race.</param>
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
    /// <param name="complexity">The difficulty of the level, from 0 (easy) to 2 (hard), or -1 for the levels with which the event begins.</param>
    [AltVorn("Start blast level example")]
    public static void StartMiniGameBlastLevel(int levelIndex, int complexity) => Start(async () =>
    {
        if (GetBlastEvent() is not { } promo)
            return;
        var pools = promo.Data.levelPoolData!.levelPoolSettings;
        if (complexity < EventBlastLevel.NoComplexity || complexity >= pools.Length)
        {
            Log($"Complexity cannot be less than -1 and more than {pools.Length - 1}");
            return;
        }
        BlastLevelData[] levels = complexity == EventBlastLevel.NoComplexity
            ? promo.Data.startLevels
            : [.. pools[complexity].levels.Select(item => item.levelData!)];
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

    /// <summary>Returns the first running event of this kind. If there is none, logs a message and returns null.</summary>
    static T? GetEvent<T>(string otherwise = NoEvents) where T : class
    {
        var promo = PromoSystem.ActiveGameEvents.OfType<T>().FirstOrDefault();
        if (promo == null)
            Log(otherwise);
        return promo;
    }

    /// <summary>Returns the screen of the current river race. Throws if no race is running.</summary>
    static PlaneMiniGameScreen GetRace() =>
        ScreenController.Instance.GetTopScreen<PlaneMiniGameScreen>() ?? throw new InvalidOperationException("No race is running.");
}
