/*
 * Each test creates a player with GamePlayer.Create, sends it cheat requests and compares the
 * resulting modules or responses with expected values. Play sends the ordinary cheats, Refused
 * expects a failure and hands back the exception, and RunOnServer takes requests whose outcome the
 * client can't predict. Two things reach beyond the player: the AllowsCheats callback of the
 * shared core, which one test swaps and puts back, and a temporary folder on disk.
 */
using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the cheats with which developers change a profile, and that servers can forbid them.</summary>
[Collection(nameof(NotParallel))]
public sealed class CheatTests : IDisposable
{
    /// <summary>
    /// xUnit constructs the class anew for each test case, so no two cases share this folder, and
    /// Dispose deletes it with its contents.
    /// </summary>
    readonly string _folder = Directory.CreateTempSubdirectory("cheats").FullName;

    static readonly ItemStack Coins = ItemStack.Money(500);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task CheatsAreRefusedUnlessTheServerAllowsThem()
    {
        var player = await GamePlayer.Create();
        var core = SharedLogicCore.Instance!;
        var allowed = core.AllowsCheats;
        // The core is one static instance for the whole process, which TestStartup sets up to
        // allow cheats. Without the restoring in the finally block, a failed assertion here would
        // leave cheats forbidden for the tests that run later.
        core.AllowsCheats = () => false;
        try
        {
            // With exactMatch off, a class derived from SharedLogicException passes too; the error
            // type below tells a missing permission from other failures.
            var refusal = Assert.IsType<SharedLogicException>(await player.Refused(new Cheat.Award { values = [Coins] }), exactMatch: false);
            Assert.Equal(ErrorType.PermissionsError, refusal.errorType);
        }
        finally
        {
            core.AllowsCheats = allowed;
        }
    }

    [Fact]
    public async Task PlayerIsMarkedAsCheaterOnceACheatSucceeds()
    {
        var player = await GamePlayer.Create();
        // A new player can't pay a million, so this cheat fails, and a failed one must not set the
        // flag.
        await player.Refused(new Cheat.Spend { values = [ItemStack.Cash(1_000_000)] });
        Assert.False(player.Server<Status>().cheater);

        int money = player.Inventory.money;
        await player.Play(new Cheat.Award { values = [Coins] });
        Assert.Equal(money + Coins.amount, player.Inventory.money);
        Assert.True(player.Server<Status>().cheater);
    }

    [Fact]
    public async Task PopulationAddedByCheatStaysWhenOtherCheatsFollow()
    {
        var player = await GamePlayer.Create();
        int people = player.Server<PlayerCity>().population;
        await player.Play(new Cheat.AddPopulation { value = 5 });
        await player.Play(new Cheat.AddProsperity { value = 3 });
        // The prosperity cheat ran in between, so the sum would be back at the initial number if
        // that cheat made the town forget the five added people.
        Assert.Equal(people + 5, player.Server<PlayerCity>().population);
        Assert.False(player.Ask(() => PlayerCity.InstanceReadonly.NeedValidate));

        // A negative value takes people away again: the initial number + 5 - 5.
        await player.Play(new Cheat.AddPopulation { value = -5 });
        Assert.Equal(people, player.Server<PlayerCity>().population);
    }

    [Fact]
    public async Task ResetFromAStoredInventoryKeepsOtherModules()
    {
        var rich = await GamePlayer.Create();
        await rich.Play(new Cheat.Award { values = [Coins] });
        var player = await GamePlayer.Create();
        await player.Play(new Cheat.AddPopulation { value = 7 });
        // The first player has been given 500 coins and the second none, so a reset that changed
        // nothing would fail the comparison below.
        int money = rich.Inventory.money;

        // The profile to reset from holds only an Inventory entry. The population of 7, which the
        // Cheat module of the second player stores, must therefore survive.
        var wallet = new ProfileData { Id = "somebody", Data = new() };
        wallet[nameof(Inventory)] = Serialization.Serialize(rich.Inventory).ToByteArray();
        var file = new MemoryStream();
        Helpers.SerializeProfileData(wallet, file);
        await player.RunOnServer(new Cheat.ResetProfile { bytes = file.ToArray() });
        Assert.Equal(money, player.Inventory.money);
        Assert.Equal(7, player.Server<Cheat>().population);
    }

    [Theory]
    [InlineData(1.5f, 1500), InlineData(.0009f, 0)]
    public async Task ResponseDelayIsStoredInWholeMilliseconds(float seconds, int milliseconds)
    {
        var player = await GamePlayer.Create();
        await player.Play(new Cheat.SetResponseDelay { delay = seconds });
        // The fraction is cut off, not rounded: 1.5 s gives 1500 ms, but 0.0009 s is 0.9 ms and
        // gives 0 instead of 1.
        Assert.Equal(milliseconds, player.Server<Cheat>().debugDelay);
    }

    [Fact]
    public async Task FirstOrdersCanBeSkipped()
    {
        var player = await GamePlayer.Create();
        await player.Play(new Cheat.SkipFirstOrders());
        // The expected count comes from the configuration, so the test still holds when first
        // orders are added or removed there.
        Assert.Equal(OrderBoardConfig.Instance.firstOrdersGenerator.firstOrders.Length, player.Server<Orderboard>().firstOrders);
    }

    [Fact]
    public async Task DecorationCanBeBuiltInTheTown()
    {
        var player = await GamePlayer.Create();
        // Only a decoration that is placed on a scene has a scene ID, by which the slot is found
        // below.
        var decoration = GameData.All<CitySurpriseDecorSlotData>().First(CityData.Instance.IsOnScene);
        await player.Play(new Cheat.BuildSurpriseDecor { decorData = decoration });
        Assert.Equal(1, player.Ask(() => PlayerCity.InstanceReadonly.slots[CityData.Instance.GetFirstSceneId(decoration)]!.buildingLevel));
    }

    [Fact]
    public async Task CheatsFillLeaderboardsWithInventedPlayers()
    {
        // Replaces the service only for this test.
        TestServices.Use<ITLEScheduler>(new TLESchedulerStub(_folder));
        var player = await GamePlayer.Create();
        var created = await Run(player, new Cheat.CreateTLE { startTime = Timestamp.Now, duration = Duration.Days(1), basketSize = 10 });
        string eventId = Assert.Single(created.events).eventId!;

        var filled = await Run(player, new Cheat.SetRandomPlayers { eventId = eventId, count = 3 });
        var board = Assert.Single(filled.leaderboards);
        Assert.Equal(4, board.players.Length); // Three new players and the one who sent the request.

        var withWinner = await Run(player, new Cheat.SetPlayerScore { leaderboard = board.leaderboardId, score = 5000 });
        // Ranks count from 0, so the player with 5000 points leads the board.
        Assert.Equal(0, withWinner.players[0].rank);
        Assert.Equal(5000, withWinner.players[0].score);

        string[] everybody = [.. board.players.Select(row => row.playerId!)];
        var raised = await Run(player, new Cheat.AddPlayersScore { leaderboard = board.leaderboardId, players = everybody, score = 7 });
        Assert.Equal(4, raised.players.Length);
        var stored = await Run(player, new Cheat.GetLeaderboards { leaderboards = [board.leaderboardId!] });
        // The board is requested again, so that this checks the stored score and not just the
        // response to the cheat that raised it: 5000 + 7 = 5007.
        Assert.Equal(5000 + 7, stored.leaderboards[0].players[0].score);

        var left = await Run(player, new Cheat.DeleteTLE { eventId = eventId });
        Assert.DoesNotContain(left.events, other => other.eventId == eventId);
    }

    /// <summary>Runs a cheat that the client can't predict, and returns its response.</summary>
    static async Task<T> Run<T>(GamePlayer player, RequestBase<T> cheat) where T : Response
    {
        // The request object itself keeps its response, so GetResult has to wait until the server
        // has run the request.
        await player.RunOnServer(cheat);
        return cheat.GetResult();
    }
}
