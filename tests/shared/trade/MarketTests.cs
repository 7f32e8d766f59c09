/*
 * Follows market offers from their generation to their purchase, and the slots and refreshes
 * bought with diamonds. One test calls the market module directly on a TestPlayer. The others send
 * requests as a grown player: Exchange names what the player pays and receives, Refused expects
 * the request to fail, and the slots are read from the server's Market in between. A slot without
 * an offer is null, which is why several tests look for nulls or count what is left without them.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the offers of the market, and the slots and refreshes that players can buy there.</summary>
public class MarketTests
{
    [Fact]
    public void EveryMarketSlotGetsAValidOffer()
    {
        using var player = new TestPlayer(level: 25);
        var market = player.Module<Market>();
        foreach (var row in market.MarketOffers(new() { baseSlotCount = 8, iterationCount = 20 }))
        {
            // Nulls are ruled out first, because the next check dereferences each offer.
            Assert.DoesNotContain(null, row);
            Assert.All(row, offer => Assert.True(offer!.cost.All(stack => stack.amount > 0) && offer.reward.All(stack => stack.amount > 0)));
        }
    }

    [Fact]
    public async Task MarketOfferCanBeBoughtOnceUntilTheNextOffersCome()
    {
        var player = await GrownPlayer.Create();
        for (int i = 0; i < MarketData.Instance.baseSlotCount; i++)
        {
            // The offer is read before the purchase, because its cost and reward are what the
            // exchange is compared with.
            var offer = player.Server<Market>().slots![i]!;
            await player.Exchange(new Market.BuyOffer { index = i }, offer.cost, offer.reward);
            await player.Refused(new Market.BuyOffer { index = i });
        }
        // A slot stays sold until the whole delay has passed and the update has run. Both steps
        // are needed before the slots are checked for nulls.
        player.Wait(MarketData.Instance.updateDelay);
        await player.RunOnServer(new Market.UpdateOffers());
        Assert.DoesNotContain(null, player.Server<Market>().slots!);
    }

    [Fact]
    public async Task BoughtMarketSlotHasAnOfferAtOnce()
    {
        var player = await GrownPlayer.Create();
        for (int bought = 0; bought < 3; bought++)
        {
            var offers = player.Server<Market>().slots!;
            // Each slot costs more than the one before. With a first cost of 10 and an increase of
            // 5, the three slots would cost 10, 15 and 20.
            int price = MarketData.Instance.firstSlotCost + bought * MarketData.Instance.slotCostIncrease;
            await player.Exchange(new Market.PurchaseSlot(), [ItemStack.Cash(price)], []);
            // The new slot is added at the end, and the offers in the older slots must stay as
            // they were.
            Assert.Equal(offers, player.Server<Market>().slots![..^1]);
            Assert.NotNull(player.Server<Market>().slots![^1]);
        }
    }

    /// <summary>When the player pays for new offers, the wait for the next free ones starts over.</summary>
    [Fact]
    public async Task MarketRefreshCanBeBought()
    {
        const int boughtSlots = 3;
        var player = await GrownPlayer.Create();
        // Slots are bought before the refresh so that the final count shows that new offers fill
        // them as well as the basic ones.
        for (int i = 0; i < boughtSlots; i++)
            await player.Play(new Market.PurchaseSlot());
        player.Wait(Duration.Minutes(1));
        // The price depends on the time left until the next update, so it is asked for after the
        // wait and right before it is paid.
        int price = player.Ask(() => SharedUtils.GetSpeedupCashCost(Market.InstanceReadonly.UpdateTime, SpeedupType.Market));
        await player.Exchange(new Market.SpeedupUpdate { cash = price }, [ItemStack.Cash(price)], []);

        // The full delay applies again although a minute of the old one had already passed, which
        // shows that the countdown restarts at the purchase.
        await player.WaitFor(new Market.UpdateOffers(), MarketData.Instance.updateDelay);
        await player.Exchange(new Market.UpdateOffers(), [], []);
        Assert.Equal(MarketData.Instance.baseSlotCount + boughtSlots, player.Server<Market>().slots!.OfType<MarketOffer>().Count());
    }

    /// <summary>Special offers are paid with diamonds, so the player can always buy them.</summary>
    [Fact]
    public async Task FullBarnPreventsOnlyOrdinaryMarketOffers()
    {
        var player = await GrownPlayer.Create();
        var wheat = GlobalConfigs.Instance.items.wheat;
        // An amount equal to the whole storage limit leaves no room, whatever the barn held
        // before.
        await player.Give(ItemStack.Item(wheat, player.Ask(() => Inventory.InstanceReadonly.storageLimit)));
        var offer = new MarketOffer { cost = [ItemStack.Cash(5)], reward = [ItemStack.Item(wheat, 1)] };
        await player.Play(new SetFirstOffer { offer = offer });
        await player.Refused(new Market.BuyOffer(), "Out of space in the storage");

        // Only the type changes, so it alone explains why the same wheat is now accepted. The
        // offer is sent again to give the server the new type.
        offer.type = MarketGeneratorType.Special;
        await player.Play(new SetFirstOffer { offer = offer });
        await player.Exchange(new Market.BuyOffer(), offer.cost, offer.reward);
    }

    /// <summary>Replaces the first offer of the market.</summary>
    sealed class SetFirstOffer : Module<Market>.Request
    {
        public MarketOffer? offer;

        /// <summary>
        /// Writes straight into slot 0, without a generator or a payment. That is also the slot
        /// that a BuyOffer without an index buys.
        /// </summary>
        protected override void Process(Market market) => market.slots![0] = offer;
    }
}
