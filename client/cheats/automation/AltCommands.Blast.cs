using Corvane.Games;
using Corvane.Gui.Games;
using Corvane.Story;

namespace Cheats;

// Commands for The Great Sort, an event with a puzzle. In code, this event is called "blast".
public static partial class AltCommands
{
    /// <summary>Starts a level. If the player has no lives, adds one first.</summary>
    /// <inheritdoc cref="FindBlastLevel"/>
    [AltVorn("Start blast level")]
    public static void StartMiniGameBlastLevel(int levelIndex, int complexity) => InBlastEvent(async promo =>
    {
        if (FindBlastLevel(promo.Data, levelIndex, complexity) is not { } level)
            return;
        if (!promo.CanPlayEvent)
            await new Cheat.Award { values = [promo.Data.eventCurrencyCost] };
        // The event starts the player's next level. As soon as its board is open, the other level replaces it.
        promo.PlayMinigame().Forget();
        var board = await TutorialHelpers.WaitForScreen<BlastEventScreen>(active: true);
        await board.CheatSetLevel(level, complexity);
    });

    [AltVorn("Set moves on blast level")]
    public static void SetMovesMiniGameBlastLevel(int movesCount) => InBlastEvent(promo => TrySetEventBlastMoves(promo, movesCount));

    /// <param name="movesCount">The number of moves that the player has left at the end. With 0, the player wins with the last move.</param>
    [AltVorn("Complete blast miniGame")]
    public static void CompleteBlastMiniGameLevel(int movesCount) => InBlastEvent(async promo =>
    {
        bool isLastMove = movesCount == 0;
        bool canComplete = isLastMove || await TrySetEventBlastMoves(promo, movesCount);
        if (canComplete)
            await new Cheat.CompleteEventBlastLevel { data = promo.Data, lastMove = isLastMove };
    });

    static void InBlastEvent(Func<BlastEventPromoBehaviour, Task> command) =>
        InEvent<BlastEventPromoBehaviour>(promo => command(promo).Forget(), otherwise: "Blast Event not active");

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

    /// <summary>Returns a level. If it doesn't exist, logs the reason and returns null.</summary>
    /// <param name="levelIndex">The index of the level among those of the same complexity.</param>
    /// <param name="complexity">The difficulty of the level, from 0 (easy) to 2 (hard), or -1 for the levels with which the event begins.</param>
    static BlastLevelData? FindBlastLevel(BlastEventData data, int levelIndex, int complexity)
    {
        var pools = data.levelPoolData!.levelPoolSettings;
        var levels = complexity == EventBlastLevel.NoComplexity ? data.startLevels : pools.At(complexity)?.levels.Select(item => item.levelData!).ToArray();
        var level = levels?.At(levelIndex);
        if (levels == null)
            Log($"Complexity cannot be less than -1 and more than {pools.Length - 1}");
        else if (level == null)
            Log($"Incorrect level index: {levelIndex}, level count: {levels.Length}");
        return level;
    }
}
