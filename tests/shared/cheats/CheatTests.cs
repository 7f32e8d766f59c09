using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the cheats with which developers change a profile, and that servers can forbid them.</summary>
[Collection(nameof(NotParallel))]
public sealed class CheatTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("cheats").FullName;

    static readonly ItemStack Coins = ItemStack.Money(500);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task CheatsAreRefusedUnlessTheServerAllowsThem()
    {
        var player = await GamePlayer.Create();
        var core = SharedLogicCore.Instance!;
        var allowed = core.AllowsCheats;
        core.AllowsCheats = () => false;
        try
        {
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
        Assert.Equal(people + 5, player.Server<PlayerCity>().population);
        Assert.False(player.Ask(() => PlayerCity.InstanceReadonly.NeedValidate));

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
        int money = rich.Inventory.money;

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
        Assert.Equal(milliseconds, player.Server<Cheat>().debugDelay);
    }

    [Fact]
    public async Task CheatsSkipTheFirstOrdersAndBuildADecoration()
    {
        var player = await GamePlayer.Create();
        await player.Play(new Cheat.SkipFirstOrders());
        Assert.Equal(OrderBoardConfig.Instance.firstOrdersGenerator.firstOrders.Length, player.Server<Orderboard>().firstOrders);

        var decoration = GameData.All<CitySurpriseDecorSlotData>().First(CityData.Instance.IsOnScene);
        await player.Play(new Cheat.BuildSurpriseDecor { decorData = decoration });
        Assert.Equal(1, player.Ask(() => PlayerCity.InstanceReadonly.slots[CityData.Instance.GetFirstSceneId(decoration)]!.buildingLevel));
    }

    [Fact]
    public async Task CheatsFillLeaderboardsWithInventedPlayers()
    {
        TestServices.Use<ITLEScheduler>(new TLESchedulerStub(_folder));
        var player = await GamePlayer.Create();
        var create = new Cheat.CreateTLE { startTime = Timestamp.Now, duration = Duration.Days(1), basketSize = 10 };
        await player.RunOnServer(create);
        string id = Assert.Single(create.GetResult().events).eventId!;

        var fill = new Cheat.SetRandomPlayers { eventId = id, count = 3 };
        await player.RunOnServer(fill);
        var board = Assert.Single(fill.GetResult().leaderboards);
        Assert.Equal(4, board.players.Length); // Three new players and the one who sent the request.

        var score = new Cheat.SetPlayerScore { leaderboard = board.leaderboardId, score = 5000 };
        await player.RunOnServer(score);
        Assert.Equal((0, 5000L), (score.GetResult().players[0].rank, score.GetResult().players[0].score));

        var add = new Cheat.AddPlayersScore { leaderboard = board.leaderboardId, players = [.. board.players.Select(row => row.playerId!)], score = 7 };
        await player.RunOnServer(add);
        var read = new Cheat.GetLeaderboards { leaderboards = [board.leaderboardId!] };
        await player.RunOnServer(read);
        Assert.Equal((5007L, 4), (read.GetResult().leaderboards[0].players[0].score, add.GetResult().players.Length));

        var delete = new Cheat.DeleteTLE { eventId = id };
        await player.RunOnServer(delete);
        Assert.DoesNotContain(delete.GetResult().events, left => left.eventId == id);
    }
}
