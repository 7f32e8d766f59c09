using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks an event with a leaderboard: its games, lives, scores and awards.</summary>
public sealed class RaceTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("race").FullName;
    readonly TLESchedulerStub _service;

    public RaceTests()
    {
        _service = new(_folder);
        TestServices.Use<ITLEScheduler>(_service);
    }

    /// <summary>The current player's progress in the test race.</summary>
    internal static TestRaceProgress Progress => (TestRaceProgress)Promotions.InstanceReadonly.progress[TestEvents.Race]!;

    /// <summary>Without opponents, the player finishes first and gets the award for that rank.</summary>
    [Fact]
    public async Task OnlyPlayerOfARaceFinishesFirst()
    {
        var player = await CreatePlayer();
        await AnnounceRuns();
        await player.StartPromotion(TestEvents.Race);
        int lives = Lives(player), cash = player.Inventory.cash;
        Assert.Equal(3, lives);

        // The score of the first win isn't enough to join a leaderboard.
        Assert.Equal((40, 0, 40), await Race(player, 40));
        Assert.False(player.Ask(() => Progress.HasLeaderboard));
        // The score of the second win in a row counts double, which is enough for the first stage.
        Assert.Equal((60, 1, 100), await Race(player, 30));
        Assert.True(player.Ask(() => Progress.HasLeaderboard));
        Assert.Equal(lives, Lives(player));
        // Starting the application again between two games doesn't end the streak of wins.
        await player.RunOnServer(new Status.ValidateModules { validateList = [nameof(Promotions)] });
        // A lost game costs a life and ends the streak.
        Assert.Equal((0, 2, 100), await Race(player, 99, Promotions.CompleteMinigame.Result.Failed));
        Assert.Equal((lives - 1, 0), (Lives(player), player.Ask(() => Progress.StreakCount)));

        var board = new TLE.GetTLELeaderboard { leaderboardId = player.Ask(() => Progress.Leaderboard) };
        await player.RunOnServer(board);
        var row = Assert.Single(board.GetResult().players!);
        Assert.Equal((0, 100L, "player", player.Inventory.level), (row.rank, row.score, row.playerId, row.payload!.level));

        await player.Play(new Status.UpdateNickname { nickname = "Ada" });
        await player.Save();
        await player.RunOnServer(board);
        Assert.Equal("Ada", board.GetResult().players![0].payload!.nickname);

        Assert.Equal($"Promo {TestEvents.Race} already summed up", (await player.Refused(new Promotions.SummarizeEvent { data = TestEvents.Race })).Message);
        player.MoveTo(player.Ask(() => Progress.EndTime));
        await player.Refused(new Promotions.CompletePromo { data = TestEvents.Race });
        var summary = new Promotions.SummarizeEvent { data = TestEvents.Race };
        await player.RunOnServer(summary);
        Assert.False(player.Ask(() => Progress.NeedSummarize));

        Assert.Equal((0, cash + 10), (summary.GetResult().Rank, player.Inventory.cash));
        await player.Play(new Promotions.CompletePromo { data = TestEvents.Race });
        Assert.Equal(PromoCompleteMode.Completed, player.Server<Promotions>().completed[TestEvents.Race]!.completeMode);
    }

    [Fact]
    public async Task NewRaceStartsWithThreeLivesWhateverIsLeftOfTheLastOne()
    {
        var player = await CreatePlayer();
        await player.Give(ItemStack.EventCostItem(TestEvents.Fuel, 2));
        await player.StartPromotion(TestEvents.Race);
        Assert.Equal(3, Lives(player));
    }

    [Fact]
    public async Task PlayersOfTheSameServiceShareALeaderboard()
    {
        var player = await CreatePlayer();
        await AnnounceRuns();
        await player.StartPromotion(TestEvents.Race);
        // Bought lives can exceed the limit. A victory gives the life back nevertheless.
        await player.Give(TestEvents.Race.eventCurrencyCost.WithAmount(2));
        await Race(player, 60);
        var board = (await _service.GetTLELeaderboard(player.Ask(() => Progress.Leaderboard!)))!;
        await board.SetPlayerScore(new TLEPlayerScore { PlayerId = "sister", Score = 500 });
        int cash = player.Inventory.cash;

        player.MoveTo(player.Ask(() => Progress.EndTime));
        var summary = new Promotions.SummarizeEvent { data = TestEvents.Race };
        await player.RunOnServer(summary);

        Assert.Equal((1, cash + 5), (summary.GetResult().Rank, player.Inventory.cash));
    }

    /// <summary>If the leaderboard service fails, the player gets the award as soon as the service works again.</summary>
    [Fact]
    public async Task RaceAwardIsGivenOnceTheServiceWorksAgain()
    {
        var player = await CreatePlayer();
        TestServices.Use(FakeService.For<ITLEScheduler>(new BrokenService()));
        await player.StartPromotion(TestEvents.Race);
        await Race(player, 60);
        Assert.False(player.Ask(() => Progress.HasLeaderboard));

        TestServices.Use<ITLEScheduler>(_service);
        await AnnounceRuns();
        await Race(player, 10);
        Assert.True(player.Ask(() => Progress.HasLeaderboard));
        int cash = player.Inventory.cash;
        player.MoveTo(player.Ask(() => Progress.EndTime));

        // Starts a new session, which hasn't loaded the leaderboard yet.
        player = await GamePlayer.Create(player.Stored);
        player.MoveTo(player.Ask(() => Progress.EndTime));
        TestServices.Use(FakeService.For<ITLEScheduler>(new BrokenService()));
        await player.RunOnServer(new Promotions.SummarizeEvent { data = TestEvents.Race });
        Assert.Equal((true, cash), (player.Ask(() => Progress.NeedSummarize), player.Inventory.cash));

        TestServices.Use<ITLEScheduler>(_service);
        await player.RunOnServer(new Promotions.SummarizeEvent { data = TestEvents.Race });
        Assert.Equal(cash + 10, player.Inventory.cash);
    }

    [Fact]
    public async Task RaceGameNeedsAStartAndALife()
    {
        var player = await CreatePlayer();
        await player.StartPromotion(TestEvents.Race);
        Assert.Equal("No level", (await player.Refused(new Promotions.CompleteMinigame { data = TestEvents.Race, score = 50 })).Message);
        await player.Play(new Promotions.StartMinigame { data = TestEvents.Race });
        await player.Refused(new Promotions.CompleteMinigame { data = TestEvents.Race, score = -50 });
        await player.Play(new TestRequests.Take { stacks = [ItemStack.EventCostItem(TestEvents.Fuel, Lives(player))] });
        await player.Refused(new Promotions.StartMinigame { data = TestEvents.Race });
        player.Wait(Duration.Hours(1));
        await player.Play(new Promotions.StartMinigame { data = TestEvents.Race }); // The player has received a new life.
    }

    /// <summary>The awards are calculated when the race starts. This stored race has none, because it started in an older build.</summary>
    [Fact]
    public async Task RunningRaceWithoutStoredAwardsStillGivesThem()
    {
        TestEvents.Race.awardData.useChain = true;
        try
        {
            var player = await CreatePlayer();
            await player.StartPromotion(TestEvents.Race);
            await player.Play(new Promotions.StartMinigame { data = TestEvents.Race });
            player = await GamePlayer.Create(StoredProfile.Edit(
                player.Stored, stored => stored["progress"][0].AsBsonDocument.Remove("CalculatedAwards"), nameof(Promotions)));
            player.MoveTo(player.Ask(() => Progress.StartTime) + Duration.Days(1));

            var game = new Promotions.CompleteMinigame { data = TestEvents.Race, score = 149, result = Promotions.CompleteMinigame.Result.Win };
            await player.RunOnServer(game);
            Assert.Equal([TestEvents.Planks], game.GetResult().Awards!);
        }
        finally
        {
            TestEvents.Race.awardData.useChain = false;
        }
    }

    /// <summary>Creates a player on the second day of a race.</summary>
    internal static async Task<GamePlayer> CreatePlayer()
    {
        var player = await GamePlayer.Create();
        var race = player.Ask(() => TestEvents.Race.NearestSchedule);
        player.MoveTo(race.startTime + Duration.Days(1));
        return player;
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <returns>The points that this game added, the number of wins in a row before it, and the total score after it.</returns>
    static async Task<(int, int, int)> Race(GamePlayer player, int score, Promotions.CompleteMinigame.Result result = Promotions.CompleteMinigame.Result.Win)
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
        // A victory gives the life back.
        await player.Exchange(end, price: [], response =>
            [.. response.Awards ?? [], .. result == Promotions.CompleteMinigame.Result.Win ? [TestEvents.Race.eventCurrencyCost] : (ItemStack[])[]]);
        return (end.GetResult().LevelScoreWithStreak, player.Ask(() => Progress.PreviousStreak), end.GetResult().CurrentScore);
    }

    static int Lives(GamePlayer player) => player.Ask(() => Inventory.InstanceReadonly.Count(ItemStack.EventCostItem(TestEvents.Fuel, 1)));

    /// <summary>Announces all events to the leaderboard service, as the local server does when it starts.</summary>
    static Task AnnounceRuns() => ((CorvaneSharedLogic)SharedLogicCore.Instance!).InitTLE();

    sealed class BrokenService
    {
        public Task<ITLEInstance?> GetTLEInstance(string id) => throw new IOException("The service is down");

        public Task<ITLELeaderboard?> GetTLELeaderboard(string id) => throw new IOException("The service is down");
    }
}
