using Corvane.Modules;

namespace Corvane.Tests;

public class TradeTests
{
    /// <summary>Every flight brings at least one item. An empty plane could never be unloaded, so it would never become free.</summary>
    [Fact]
    public void NoPlaneComesBackEmpty()
    {
        using var player = new TestPlayer(level: 20);
        foreach (var island in HydroplaneData.Instance.islands.Select(island => island.ToVariant()!))
            for (int seed = 0; seed < 200; seed++)
            {
                player.Seed(seed);
                Assert.InRange(Hydroplanes.GetAward(island, random: true).Count, 1, HydroplaneData.Instance.slotCount);
            }
    }

    /// <summary>The tutorial about the port promises planks.</summary>
    [Fact]
    public async Task FirstShipBringsOnlyPlanks()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 7 });
        Assert.All(player.Server<Cargoport>().ships![0]!.award, slot => Assert.Equal("plank", slot.item.item!.name));
    }

    [Fact]
    public async Task CompletedOrderIsPaidOnceAndReplaced()
    {
        var player = await GamePlayer.Create();
        var order = player.Server<Orderboard>().orders[0]!;
        Assert.Equal("Invalid orderId", (await player.Refused(new Orderboard.CollectOrderRequest { orderId = 50 })).Message);
        await player.Give(order.required);

        await player.Exchange(new Orderboard.CollectOrderRequest { orderId = 0, required = order.required }, order.required, order.award);

        Assert.NotEqual(order.i, player.Server<Orderboard>().orders[0]!.i);
        Assert.Equal("Collect cooldown not passed", (await player.Refused(new Orderboard.CollectOrderRequest { orderId = 0 })).Message);
    }

    [Fact]
    public void EveryMarketSlotGetsAValidOffer()
    {
        using var player = new TestPlayer(level: 25);
        var market = player.Module<Market>();
        foreach (var row in market.MarketOffers(new() { baseSlotCount = 8, iterationCount = 20 }))
        {
            Assert.DoesNotContain(null, row);
            Assert.All(row, offer => Assert.True(offer!.cost.All(stack => stack.amount > 0) && offer.reward.All(stack => stack.amount > 0)));
        }
    }

    [Fact]
    public void CustomerRepeatsAMessageOnlyAfterAllOthers()
    {
        using var player = new TestPlayer(level: 10);
        var board = player.Module<Orderboard>();
        var orders = Enumerable.Range(0, 100).Select(_ => board.GenerateCharacter(0)!).GroupBy(customer => customer.Data!).ToArray();
        Assert.NotEmpty(orders);
        foreach (var person in orders)
        {
            // The orders that are already on the board have used some of the customer's messages, so the next message may have any index.
            int[] said = [.. person.Select(customer => customer.message)];
            Assert.Equal(said.Select((_, index) => (said[0] + index) % person.Key.orderMessages.Count), said);
        }
    }
}
