using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks the farm's expansions: pieces of land that players first buy, then clear, and then open.</summary>
public class LandTests
{
    /// <summary>The price of land depends only on how many pieces the player has bought before, including those still being cleared.</summary>
    [Fact]
    public async Task AllClosedLandHasTheSamePrice()
    {
        var player = await CreatePlayer();
        var prices = ExpansionsConfig.Instance.farm;

        // The first piece isn't open yet when the player buys the others.
        AssertPriceOfClosedLand(player, prices[0]);
        await Buy(player, prices[0]);
        foreach (var price in prices[1..3])
        {
            AssertPriceOfClosedLand(player, price);
            var land = await Buy(player, price);
            await WaitAndOpen(player, land, price.time);
        }
    }

    [Fact]
    public async Task UnknownLandCannotBeBought()
    {
        var player = await CreatePlayer();
        await player.Refused(new Expansions.BeginUnlockExpansion { id = (ExpansionId)999 }, "Undefined expansion id 999");
    }

    /// <summary>The player opens another piece of land first, and starts the game again.</summary>
    [Fact]
    public async Task ClearedLandWaitsForThePlayer()
    {
        var player = await CreatePlayer();
        var prices = ExpansionsConfig.Instance.farm;
        var first = await BuyAndClear(player, prices[0]);
        var second = await BuyAndClear(player, prices[1]);

        await player.Play(new Expansions.EndUnlockExpansion { id = second });
        await player.RunOnServer(new Status.ValidateModules { validateList = [nameof(Expansions)] });
        Assert.Equal(Expansions.UnlockState.InProgress, player.Ask(() => Expansions.InstanceReadonly.GetState(first)));
        await player.Play(new Expansions.EndUnlockExpansion { id = first });
    }

    /// <summary>The price of land depends on its position in the order of purchase. Older builds didn't store that for land being cleared.</summary>
    [Fact]
    public async Task LandBeingClearedInAnOldProfileHasAPriceAndDuration()
    {
        const ExpansionId land = (ExpansionId)4;
        var player = await GamePlayer.Create();
        var end = player.Ask(() => Timestamp.Now) + Duration.Minutes(10);
        var inProgress = new BsonDocument($"{(int)land}", new BsonDocument("endTime", end.value));
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, expansions => expansions["inProgress"] = inProgress, nameof(Expansions)));

        Assert.Equal(Expansions.UnlockState.InProgress, player.Ask(() => Expansions.InstanceReadonly.GetState(land)));
        Assert.NotNull(player.Ask(() => Expansions.InstanceReadonly.GetRequirements(land)));
    }

    /// <summary>Creates a player whose level is high enough for all land.</summary>
    static async Task<GamePlayer> CreatePlayer()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 39 });
        return player;
    }

    static void AssertPriceOfClosedLand(GamePlayer player, FarmExpansionRequirements expected)
    {
        var prices = player.Ask(() => FindClosed().Select(Expansions.InstanceReadonly.GetRequirements).Distinct().ToArray());
        Assert.Same(expected, Assert.Single(prices));
    }

    /// <summary>Buys a piece of land beside an open one, and checks that it costs exactly its price.</summary>
    static async Task<ExpansionId> Buy(GamePlayer player, FarmExpansionRequirements price)
    {
        var all = GlobalConfigs.Instance.homeScene.expansions;
        var land = player.Ask(() => FindClosed().First(id => all[(int)id].neighbours.Any(neighbour => IsOpen((ExpansionId)neighbour))));
        await player.Give(price.cost);
        await player.Exchange(new Expansions.BeginUnlockExpansion { id = land }, price.cost, reward: []);
        return land;
    }

    /// <summary>Opens a piece of land as soon as it is cleared, and checks that this isn't possible earlier.</summary>
    static async Task WaitAndOpen(GamePlayer player, ExpansionId land, Duration clearing)
    {
        var open = new Expansions.EndUnlockExpansion { id = land };
        await player.WaitFor(open, clearing);
        await player.Exchange(open, price: [], reward: []);
        Assert.Equal("FarmExtension 1", player.Reported);
        Assert.True(player.Ask(() => IsOpen(land)));
    }

    /// <summary>Buys the land that the simulated player would choose, and waits until it is cleared.</summary>
    static async Task<ExpansionId> BuyAndClear(GamePlayer player, FarmExpansionRequirements price)
    {
        await player.Give(price.cost);
        var buy = (Expansions.BeginUnlockExpansion)player.Ask(new SimulatedPlayerTown().OpenLand)!;
        await player.Play(buy);
        player.Wait(price.time);
        return buy.id;
    }

    static IEnumerable<ExpansionId> FindClosed() => Enumerable.Range(0, GlobalConfigs.Instance.homeScene.expansions.Length)
        .Select(id => (ExpansionId)id)
        .Where(id => Expansions.InstanceReadonly.GetState(id) == Expansions.UnlockState.Locked);

    static bool IsOpen(ExpansionId id) => Expansions.InstanceReadonly.GetState(id) == Expansions.UnlockState.Unlocked;
}
