using Corvane.Contracts;
using Corvane.Modules;
using static Corvane.Tests.RaceSteps;

namespace Corvane.Tests;

/// <summary>Checks the leaderboard of a race, and the awards that players get for their rank at its end.</summary>
public sealed class RaceLeaderboardTests : RaceTestBase
{
    static Promotions.CompletePromo Complete => new() { data = TestEvents.Race };

    [Fact]
    public async Task LeaderboardShowsTheCurrentScoreAndNicknameOfItsPlayer()
    {
        var player = await JoinLeaderboard();
        var row = Assert.Single(await GetRows(player));
        Assert.Equal((0, 100L, "player"), (row.rank, row.score, row.playerId));
        Assert.Equal(player.Inventory.level, row.payload!.level);

        await player.Play(new Status.UpdateNickname { nickname = "Ada" });
        await player.Save();
        Assert.Equal("Ada", (await GetRows(player))[0].payload!.nickname);
    }

    /// <summary>Without opponents, the player finishes first and gets the award for that rank.</summary>
    [Fact]
    public async Task OnlyPlayerOfARaceFinishesFirst()
    {
        var player = await JoinLeaderboard();
        int cash = player.Inventory.cash;
        await player.Refused(new Promotions.SummarizeEvent { data = TestEvents.Race }, $"Promo {TestEvents.Race} already summed up");
        GoToEnd(player);
        await player.Refused(Complete);

        Assert.Equal(0, await Summarize(player));
        Assert.Equal(cash + GetAward(rank: 0), player.Inventory.cash);
        Assert.False(player.Ask(() => Progress.NeedSummarize));
        await player.Play(Complete);
        Assert.Equal(PromoCompleteMode.Completed, player.Server<Promotions>().completed[TestEvents.Race]!.completeMode);
    }

    [Fact]
    public async Task PlayersOfTheSameServiceShareALeaderboard()
    {
        var player = await CreatePlayer();
        await AnnounceRuns();
        await player.StartPromotion(TestEvents.Race);
        // Bought lives can exceed the limit. A victory gives the life back nevertheless.
        await player.Give(TestEvents.Race.eventCurrencyCost.WithAmount(2));
        await Win(player, score: 60);
        var leaderboard = await Leaderboards.GetTLELeaderboard(player.Ask(() => Progress.Leaderboard!));
        await leaderboard!.SetPlayerScore(new TLEPlayerScore { PlayerId = "sister", Score = 500 });
        int cash = player.Inventory.cash;

        GoToEnd(player);
        Assert.Equal(1, await Summarize(player));
        Assert.Equal(cash + GetAward(rank: 1), player.Inventory.cash);
    }

    /// <summary>If the leaderboard service fails, the player gets the award as soon as the service works again.</summary>
    [Fact]
    public async Task RaceAwardIsGivenOnceTheServiceWorksAgain()
    {
        var player = await CreatePlayer();
        TestServices.Use(FakeService.For<ITLEScheduler>(new BrokenService()));
        await player.StartPromotion(TestEvents.Race);
        await Win(player, score: 60);
        Assert.False(player.Ask(() => Progress.HasLeaderboard));

        TestServices.Use<ITLEScheduler>(Leaderboards);
        await AnnounceRuns();
        await Win(player, score: 10);
        Assert.True(player.Ask(() => Progress.HasLeaderboard));
        int cash = player.Inventory.cash;
        GoToEnd(player);

        // Starts a new session, which hasn't loaded the leaderboard yet.
        player = await GamePlayer.Create(player.Stored);
        GoToEnd(player);
        TestServices.Use(FakeService.For<ITLEScheduler>(new BrokenService()));
        await Summarize(player);
        Assert.True(player.Ask(() => Progress.NeedSummarize));
        Assert.Equal(cash, player.Inventory.cash);

        TestServices.Use<ITLEScheduler>(Leaderboards);
        await Summarize(player);
        Assert.Equal(cash + GetAward(rank: 0), player.Inventory.cash);
    }

    /// <summary>Creates a player who has joined a leaderboard with 100 points, and has then lost a game.</summary>
    static async Task<GamePlayer> JoinLeaderboard()
    {
        var player = await CreatePlayer();
        await AnnounceRuns();
        await player.StartPromotion(TestEvents.Race);
        await Win(player, score: 40);
        await Win(player, score: 30); // Counts double, because it is the second win in a row.
        await Lose(player, score: 99);
        return player;
    }

    static void GoToEnd(GamePlayer player) => player.MoveTo(player.Ask(() => Progress.EndTime));

    /// <summary>Asks the server for the result of the race, which also gives the award.</summary>
    /// <returns>The player's rank. The best one is 0.</returns>
    static async Task<int> Summarize(GamePlayer player)
    {
        var summary = new Promotions.SummarizeEvent { data = TestEvents.Race };
        await player.RunOnServer(summary);
        return summary.GetResult().Rank;
    }

    /// <summary>Returns the number of diamonds that a rank brings.</summary>
    static int GetAward(int rank) => Assert.Single(TestEvents.Race.awardData.leaderboardAwards[rank].Awards).amount;

    /// <summary>Asks the server for the rows of the player's leaderboard.</summary>
    static async Task<TLEPlayerRank<TLEPlayerInfo>[]> GetRows(GamePlayer player)
    {
        var request = new TLE.GetTLELeaderboard { leaderboardId = player.Ask(() => Progress.Leaderboard) };
        await player.RunOnServer(request);
        return request.GetResult().players!;
    }

    sealed class BrokenService
    {
        public Task<ITLEInstance?> GetTLEInstance(string id) => throw new IOException("The service is down");

        public Task<ITLELeaderboard?> GetTLELeaderboard(string id) => throw new IOException("The service is down");
    }
}
