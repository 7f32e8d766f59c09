using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the planes of the pier and the islands to which they fly.</summary>
public class HydroplaneTests
{
    /// <summary>The last island that players get. Those from <see cref="GrownPlayer"/> already have it.</summary>
    static readonly HydroplaneIslandData Starfish = ContentFiles.Get<HydroplaneIslandData>("starfishIsland");

    /// <summary>An empty plane could never be unloaded, so it would never become free. The last island has only rare items.</summary>
    [Fact]
    public void NoPlaneComesBackEmpty()
    {
        using var player = new TestPlayer(level: 20);
        var plank = ItemStack.Item(ContentFiles.Get<ItemData>("plank"), 1);
        var rareIsland = new HydroplaneIslandData { award = [new() { award = plank, weight = 2 }, new() { award = plank, weight = 3 }] };
        foreach (var island in HydroplaneData.Instance.islands.Select(island => island.ToVariant()!).Append(rareIsland))
            for (int seed = 0; seed < 200; seed++)
            {
                player.Seed(seed);
                Assert.InRange(Hydroplanes.GetAward(island, random: true).Count, 1, HydroplaneData.Instance.slotCount);
            }
    }

    /// <summary>The island has only one kind of goods. The plane divides them among its slots.</summary>
    [Fact]
    public void CargoKeepsItsAmountWhenDividedAmongSlots()
    {
        using var player = new TestPlayer(level: 20);
        int slots = HydroplaneData.Instance.slotCount;
        var planks = ItemStack.Item(ContentFiles.Get<ItemData>("plank"), slots + 2);
        var cargo = Hydroplanes.GetAward(new() { award = [new() { award = planks }] }, random: false);
        Assert.Equal(slots, cargo.Count);
        Assert.Equal(planks.amount, cargo.Sum(slot => slot.award.amount));
    }

    /// <summary>Later flights bring only some of the items. Diamonds end the flight early.</summary>
    [Fact]
    public async Task FirstFlightBringsEverythingThatTheIslandHas()
    {
        var player = await GrownPlayer.Create();
        await player.Give(Starfish.flyCost);
        await player.Exchange(new Hydroplanes.SendPlaneRequest { itemId = Starfish.itemId }, Starfish.flyCost, []);
        await player.Refused(new Hydroplanes.GetItemsRequest());
        await player.Exchange(new Hydroplanes.SpeedupPlaneRequest { cash = 1000 }, [ItemStack.Cash(1000)], []);

        var cargo = GetPlane(player).award!;
        Assert.Equal(Starfish.award.Select(good => good.award), cargo.Select(slot => slot.award));
        for (int i = 0; i < cargo.Length; i++)
        {
            int experience = cargo[i].award.amount * Starfish.award[i].expForEachItem;
            await player.Exchange(new Hydroplanes.GetItemsRequest { slotIndex = i }, [], [cargo[i].award, ItemStack.Experience(experience)]);
        }
        Assert.True(GetPlane(player).IsReadyToFly);
    }

    /// <summary>Both planes are on their way. The player brings back the second one.</summary>
    [Fact]
    public async Task SecondPlaneLeavesTheFirstOneAlone()
    {
        var player = await GrownPlayer.Create();
        await player.Play(new Hydroplanes.BuyNextPlaneRequest());
        await player.Give([.. Starfish.flyCost.Multiply(2)]);
        for (int plane = 0; plane < 2; plane++)
            await player.Play(new Hydroplanes.SendPlaneRequest { planeId = plane, itemId = Starfish.itemId });
        var firstReturn = GetPlane(player).finishTime;

        await player.Play(new Hydroplanes.SpeedupPlaneRequest { planeId = 1, cash = 1000 });
        await player.Play(new Hydroplanes.GetItemsRequest { planeId = 1 });

        Assert.Equal(firstReturn, GetPlane(player).finishTime);
    }

    [Fact]
    public async Task BoughtPlanesAreAvailableAtOnce()
    {
        var player = await GrownPlayer.Create();
        foreach (var price in HydroplaneData.Instance.planeCosts)
        {
            int count = player.Server<Hydroplanes>().CurrentPlaneCount;
            await player.Exchange(new Hydroplanes.BuyNextPlaneRequest(), price.cost, []);
            Assert.Equal(count + 1, player.Server<Hydroplanes>().planes!.Count(plane => plane is { IsReadyToFly: true }));
        }
        await player.Refused(new Hydroplanes.BuyNextPlaneRequest(), "All planes bought");
    }

    /// <summary>The player reaches a higher level, but the town doesn't grow. It has enough people for the second plane, but not for the third one.</summary>
    [Fact]
    public async Task PlaneIsSoldOnlyToTownsWithEnoughCitizens()
    {
        var player = await GrownPlayer.Create(level: 17);
        await player.Play(new TestRequests.SetLevel { level = 26 });
        await player.Play(new Hydroplanes.BuyNextPlaneRequest());
        await player.Refused(new Hydroplanes.BuyNextPlaneRequest(), "This plane is locked");
    }

    /// <summary>The player reaches the level for the island and buys it. Planes can fly there after a while, or at once for diamonds.</summary>
    /// <param name="paysDiamonds">Whether the player pays instead of waiting.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public async Task BoughtIslandCanBeReachedAfterItsTimeOrForDiamonds(bool paysDiamonds)
    {
        var island = ContentFiles.Get<HydroplaneIslandData>("cocoaIsland");
        var player = await GrownPlayer.Create(island.requiredLevel - 1);
        var buy = new Hydroplanes.BuyIslandRequest { itemId = island.itemId };
        var fly = new Hydroplanes.SendPlaneRequest { itemId = island.itemId };
        await player.Refused(buy);
        await player.Play(new TestRequests.SetLevel { level = island.requiredLevel });
        await player.Refused(fly);
        await player.Exchange(buy, island.islandCost, []);
        await player.Refused(fly);

        if (paysDiamonds)
            await player.Exchange(new Hydroplanes.SpeedupIslandRequest { itemId = island.itemId, cash = 50 }, [ItemStack.Cash(50)], []);
        else
            player.Wait(island.unlockTime);
        await player.Exchange(fly, island.flyCost, []);
        await player.WaitFor(new Hydroplanes.GetItemsRequest(), island.deliveryTime);
        await player.Play(new Hydroplanes.GetItemsRequest());

        await BuyIsland(player, "vanillaIsland");
        Assert.True(player.Ask(() => Hydroplanes.InstanceReadonly.IsIslandReady(island)), "The player has lost the first island by buying another.");
    }

    /// <summary>Raises the player to the level for an island, and buys it.</summary>
    static async Task BuyIsland(GamePlayer player, string name)
    {
        var island = ContentFiles.Get<HydroplaneIslandData>(name);
        await player.Play(new TestRequests.SetLevel { level = island.requiredLevel });
        await player.Play(new Hydroplanes.BuyIslandRequest { itemId = island.itemId });
    }

    static Hydroplanes.Plane GetPlane(GamePlayer player) => player.Server<Hydroplanes>().planes![0]!;
}
