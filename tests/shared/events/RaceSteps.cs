using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Takes players through the race <see cref="TestEvents.Race"/>. It has no real games: each test decides how they end.</summary>
static class RaceSteps
{
    /// <summary>The current player's progress in the race.</summary>
    public static TestRaceProgress Progress => (TestRaceProgress)Promotions.InstanceReadonly.progress[TestEvents.Race]!;

    /// <summary>Creates a player on the second day of a race. The player hasn't joined it yet.</summary>
    public static async Task<GamePlayer> CreatePlayer()
    {
        var player = await GamePlayer.Create();
        var race = player.Ask(() => TestEvents.Race.NearestSchedule);
        player.MoveTo(race.startTime + Duration.Days(1));
        return player;
    }

    /// <summary>Announces the events of the next days to the leaderboard service, as the local server does when it starts.</summary>
    public static Task AnnounceRuns() => ((CorvaneSharedLogic)SharedLogicCore.Instance!).InitTLE();

    /// <summary>Returns the number of games that the player may still lose.</summary>
    public static int CountLives(GamePlayer player) => player.Ask(() => Inventory.InstanceReadonly.Count(ItemStack.EventCostItem(TestEvents.Fuel, 1)));

    /// <summary>Plays a game and wins it. That gives back the life with which the player has started it.</summary>
    public static Task<GameResult> Win(GamePlayer player, int score) =>
        PlayGame(player, score, Promotions.CompleteMinigame.Result.Win, returned: [TestEvents.Race.eventCurrencyCost]);

    /// <summary>Plays a game and loses it, which costs a life.</summary>
    public static Task<GameResult> Lose(GamePlayer player, int score) =>
        PlayGame(player, score, Promotions.CompleteMinigame.Result.Failed, returned: []);

    static async Task<GameResult> PlayGame(GamePlayer player, int score, Promotions.CompleteMinigame.Result result, ItemStack[] returned)
    {
        var start = new Promotions.StartMinigame { data = TestEvents.Race };
        await player.Exchange(start, [TestEvents.Race.eventCurrencyCost], reward: []);
        var end = new Promotions.CompleteMinigame
        {
            data = TestEvents.Race,
            result = result,
            score = score,
            levelIndex = start.GetResult().CurrentLevelIndex,
            canRestoreExtraLife = start.GetResult().CanRestoreExtraLife,
        };
        var response = await player.Exchange(end, price: [], response => [.. response.Awards ?? [], .. returned]);
        return new(response.LevelScoreWithStreak, player.Ask(() => Progress.PreviousStreak), response.CurrentScore);
    }

    /// <param name="Points">The points that the game has added to the player's score.</param>
    /// <param name="WinsBefore">The number of wins in a row before the game.</param>
    /// <param name="Score">The player's score in the race after the game.</param>
    public readonly record struct GameResult(int Points, int WinsBefore, int Score);
}
