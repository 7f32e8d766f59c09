using Cheats.Widgets;
using Corvane.Events;
using Corvane.Games;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Services;
using Corvane.Story;

namespace Cheats;

// Commands with which automated tests control events and their mini-games. Each game costs a life. In names, "plane" stands for the river race, and
// "blast" for The Great Sort. The text of an attribute is only a label in the list of Help. Start, Send and Log are in AltCommands.cs.
public static partial class AltCommands
{
    [AltVorn("Add lives example")]
    public static void AddMiniGameLives(int livesAmount)
    {
        if (GetEvent<IEventWithCostBehaviour>() is { } promo)
            Send(new Cheat.Award { values = [promo.EventWithCost.EventCurrencyCost.WithAmount(livesAmount)] }, "Add lives", livesAmount);
    }

    /// <summary>Takes all lives that the player has for the event.</summary>
    [AltVorn("Reset lives example")]
    public static void ResetMiniGameLives()
    {
        if (GetEvent<IEventWithCostBehaviour>() is { } promo)
            Send(new Cheat.Spend { values = [promo.Life] }, "Reset lives", promo.Life.amount);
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

    /// <summary>Adds invented players to the leaderboards of the first event in the server's list, and collapses the developers' console.</summary>
    [AltVorn("Add players example")]
    public static void AddRandomPlayersInLeaderboard(int playersCount) => Start(async () =>
    {
        var list = await new Cheat.GetTLEEvents();
        if (list.events is [var first, ..])
            await new Cheat.SetRandomPlayers { eventId = first.eventId, count = playersCount };
        else
            Log("No active events");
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

    /// <summary>Starts one of the boosters in the current river race.</summary>
    [AltVorn("Set booster example")]
    public static void SetBoostersPlaneMiniGame(int boosterIndex) => GetRace().StartBooster(boosterIndex);

    /// <summary>Completes the current level of The Great Sort.</summary>
    /// <param name="movesCount">The number of moves that the player has left at the end. With 0, the player wins with the last move.</param>
    [AltVorn("Complete blast miniGame example")]
    public static void CompleteBlastMiniGameLevel(int movesCount) => Start(async () =>
    {
        if (GetBlastEvent() is not { } promo)
            return;
        bool isLastMove = movesCount == 0;
        bool canComplete = isLastMove || await TrySetEventBlastMoves(promo, movesCount);
        if (canComplete)
            await new Cheat.CompleteEventBlastLevel { data = promo.Data, lastMove = isLastMove };
    });

    /// <summary>Starts a level of The Great Sort. If the player has no lives, adds one first.</summary>
    /// <inheritdoc cref="FindBlastLevel"/>
    [AltVorn("Start blast level example")]
    public static void StartMiniGameBlastLevel(int levelIndex, int complexity) => Start(async () =>
    {
        if (GetBlastEvent() is not { } promo || FindBlastLevel(promo.Data, levelIndex, complexity) is not { } level)
            return;
        if (!promo.CanPlayEvent)
            await new Cheat.Award { values = [promo.Data.eventCurrencyCost] };
        // The event starts the player's next level. As soon as its board is open, the other level replaces it.
        promo.PlayMinigame().Forget();
        var board = await TutorialHelpers.WaitForScreen<BlastEventScreen>(active: true);
        await board.CheatSetLevel(level, complexity);
    });

    [AltVorn("Set moves on blast level example")]
    public static void SetMovesMiniGameBlastLevel(int movesCount)
    {
        if (GetBlastEvent() is { } promo)
            TrySetEventBlastMoves(promo, movesCount).Forget();
    }

    /// <summary>Sets the number of moves that the player has left. If it is negative, logs that and returns false.</summary>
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

    /// <summary>Returns a level of The Great Sort. If it doesn't exist, logs the reason and returns null.</summary>
    /// <param name="levelIndex">The index of the level among those of the same complexity.</param>
    /// <param name="complexity">The difficulty of the level, from 0 (easy) to 2 (hard), or -1 for the levels with which the event begins.</param>
    static BlastLevelData? FindBlastLevel(BlastEventData data, int levelIndex, int complexity)
    {
        var pools = data.levelPoolData!.levelPoolSettings;
        if (complexity < EventBlastLevel.NoComplexity || complexity >= pools.Length)
        {
            Log($"Complexity cannot be less than -1 and more than {pools.Length - 1}");
            return null;
        }
        BlastLevelData[] levels = complexity == EventBlastLevel.NoComplexity ? data.startLevels : [.. pools[complexity].levels.Select(item => item.levelData!)];
        if (levelIndex < 0 || levelIndex >= levels.Length)
            Log($"Incorrect level index: {levelIndex}, level count: {levels.Length}");
        return levels.At(levelIndex);
    }

    static BlastEventPromoBehaviour? GetBlastEvent() => GetEvent<BlastEventPromoBehaviour>("Blast Event not active");

    /// <summary>Returns the first running event of this kind. If there is none, logs a message and returns null.</summary>
    static T? GetEvent<T>(string otherwise = "No active events") where T : class
    {
        var promo = PromoSystem.ActiveGameEvents.OfType<T>().FirstOrDefault();
        if (promo == null)
            Log(otherwise);
        return promo;
    }

    /// <summary>Returns the screen of the current river race. Throws if no race is running, so that the calling test fails.</summary>
    static PlaneMiniGameScreen GetRace() =>
        ScreenController.Instance.GetTopScreen<PlaneMiniGameScreen>() ?? throw new InvalidOperationException("No race is running.");
}
