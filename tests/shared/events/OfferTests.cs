using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks when offers start, what they give and how they end. <see cref="TestOffers"/> contains their settings and products.</summary>
public class OfferTests
{
    [Fact]
    public async Task BoughtOfferGivesItsItemsAndEnds()
    {
        var player = await GamePlayer.Create();
        await player.StartPromotion(TestOffers.Sale);

        Assert.Equal([ItemStack.Money(TestOffers.Sale.currencyAmount)], await Buy(player, "test.sale"));

        Assert.Equal(PromoCompleteMode.Completed, Result(player, TestOffers.Sale));
    }

    /// <summary>An offer without an end time ends when it is bought. The purchase can end other offers, too.</summary>
    [Fact]
    public async Task BoughtBankOfferEndsOtherOffers()
    {
        var player = await GamePlayer.Create();
        await player.StartPromotion(TestOffers.Basket);
        await player.StartPromotion(TestOffers.Sale);
        player.Wait(Duration.Minutes(5));
        await Buy(player, "test.crate.0"); // The purchase of another product changes nothing.
        Assert.Equal(2, player.Server<Promotions>().progress.Count);

        Assert.Equal(TestOffers.Basket.items.Select(entry => entry.item), await Buy(player, "test.basket"));

        Assert.Equal(PromoCompleteMode.Completed, Result(player, TestOffers.Basket));
        Assert.Equal(PromoCompleteMode.Aborted, Result(player, TestOffers.Sale));
    }

    /// <summary>The offer contains the same amount of each material for the barn's next level.</summary>
    [Fact]
    public async Task BarnOfferIsHiddenAfterAPurchaseUntilTheBarnIsUpgraded()
    {
        var player = await GamePlayer.Create();
        await player.StartPromotion(TestOffers.BarnBoards);
        var materials = player.Ask(() => GlobalConfigs.Instance.storage[1].cost);
        Assert.Equal(materials.Select(stack => stack.WithAmount(TestOffers.BarnBoards.barnMaterialsCount)), await Buy(player, "test.barn"));
        Assert.True(IsHidden(player, TestOffers.BarnBoards));

        await UpgradeBarn(player);
        Assert.False(IsHidden(player, TestOffers.BarnBoards));
        // The purchase has stopped the offer's time. It now begins again.
        Assert.Equal(Duration.Zero, player.Ask(() => Running(TestOffers.BarnBoards).started.TimePassed));
    }

    /// <summary>The offer is only available for the first two levels of the barn.</summary>
    [Fact]
    public async Task BarnOfferEndsWhenTheBarnIsTooLarge()
    {
        var player = await GamePlayer.Create();
        await player.StartPromotion(TestOffers.BarnBoards);
        await UpgradeBarn(player);
        Assert.False(IsHidden(player, TestOffers.BarnBoards));
        await UpgradeBarn(player);
        Assert.Equal(PromoCompleteMode.Completed, Result(player, TestOffers.BarnBoards));
    }

    /// <summary>The offer can start an hour after the player has joined the event, but only once in each run. It ends together with the event.</summary>
    [Fact]
    public async Task EventOfferRunsOnceAndOnlyDuringItsEvent()
    {
        var player = await RaceSteps.CreatePlayer();
        await player.Refused(new Promotions.StartPromo { data = TestOffers.RaceFuel });
        await player.StartPromotion(TestEvents.Race);
        await player.Refused(new Promotions.StartPromo { data = TestOffers.RaceFuel });
        player.Wait(Duration.Hours(1));
        await player.StartPromotion(TestOffers.RaceFuel);
        Assert.Equal(player.Ask(() => RaceSteps.Progress.EndTime), player.Ask(() => ((ITimedPromoProgress)Running(TestOffers.RaceFuel)).EndTime));

        Assert.Equal(TestOffers.RaceFuel.items.Select(entry => entry.item), await Buy(player, "test.fuel"));
        Assert.Contains(nameof(Requirement.Type.PromoSingleForEvent), (await player.Refused(new Promotions.StartPromo { data = TestOffers.RaceFuel })).Message);
    }

    /// <summary>The offer contains ten things of two kinds, and at most six of each. Before it starts, it is empty, so the player can't buy it.</summary>
    [Fact]
    public async Task MaterialOfferGivesTheMaterialsOfTheDay()
    {
        var player = await GamePlayer.Create();
        await player.Refused(new TestRequests.Buy { productId = "test.materials" }, "Item cannot be purchased");
        await player.StartPromotion(TestOffers.Materials);
        var offer = (DailyOfferMaterialsPromoProgress)player.Server<Promotions>().progress[TestOffers.Materials]!;
        ItemStack[] materials = [.. offer.Items.Select(entry => ItemStack.Item((ItemData)entry.Key, entry.Value))];
        Assert.Equal(10, materials.Sum(stack => stack.amount));
        Assert.All(materials, stack => Assert.InRange(stack.amount, 4, 6));
        Assert.Equal(materials, await Buy(player, "test.materials"));
    }

    [Fact]
    public async Task MaterialOfferIsHiddenAfterAPurchaseUntilTheNextDay()
    {
        var player = await GamePlayer.Create();
        await player.StartPromotion(TestOffers.Materials);
        await Buy(player, "test.materials");
        Assert.True(IsHidden(player, TestOffers.Materials));
        await player.Play(new Promotions.RefreshPromo { data = TestOffers.Materials });
        Assert.True(IsHidden(player, TestOffers.Materials));

        player.Wait(Duration.Days(1));
        Assert.True(player.Ask(() => Running(TestOffers.Materials).NeedRefresh));
        await player.Play(new Promotions.RefreshPromo { data = TestOffers.Materials });
        Assert.False(IsHidden(player, TestOffers.Materials));
    }

    /// <summary>Packages of the same kind count only once.</summary>
    [Fact]
    public async Task OfferEndsAfterTwoDifferentPackagesWereBought()
    {
        var player = await GamePlayer.Create();
        await player.StartPromotion(TestOffers.Crates);
        for (int i = 0; i < 2; i++)
            Assert.Equal(TestOffers.Crates.packages[2].awards, await Buy(player, "test.crate.2"));
        Assert.Single(player.Server<Promotions>().progress);

        await Buy(player, "test.crate.0");

        Assert.Equal(PromoCompleteMode.Completed, Result(player, TestOffers.Crates));
        // The end of this offer aborts the sale, too. That also works before the sale has started.
        Assert.Equal(PromoCompleteMode.Aborted, Result(player, TestOffers.Sale));
    }

    /// <summary>The packages contain one coin, two coins and a billion. The player lacks more than two coins, but never a billion.</summary>
    [Fact]
    public async Task CoinOfferChoosesALargePackageWithinTheMissingAmount()
    {
        var player = await GamePlayer.Create();
        await player.Give(ItemStack.Money(100_000_000)); // More than everything costs that the player could buy.
        Assert.Equal(
            $"Promo {TestOffers.MissingCoins} too low money deficit",
            (await player.Refused(new Promotions.StartPromo { data = TestOffers.MissingCoins })).Message);
        await player.Play(new TestRequests.Take { stacks = [ItemStack.Money(player.Inventory.money)] });

        await player.StartPromotion(TestOffers.MissingCoins);
        await Buy(player, "test.coins.0"); // This package isn't the one on offer, so the offer goes on.
        Assert.Single(player.Server<Promotions>().progress);
        Assert.Equal([ItemStack.Money(2)], await Buy(player, "test.coins.1"));
        Assert.Equal(PromoCompleteMode.Completed, Result(player, TestOffers.MissingCoins));
    }

    [Fact]
    public async Task SkinOfferStartsOnlyForPlayersWithoutTheSkin()
    {
        var player = await GamePlayer.Create();
        var offer = TestOffers.Look;
        await player.StartPromotion(offer);
        Assert.Equal([.. offer.awards, offer.AwardSkin, ItemStack.Cash(offer.currencyAmount)], await Buy(player, "test.look"));
        Assert.Contains(nameof(Requirement.Type.HaveItem), (await player.Refused(new Promotions.StartPromo { data = TestOffers.Look })).Message);
    }

    /// <summary>The offer begins on 24 December and ends at the beginning of 27 December.</summary>
    [Theory]
    [InlineData("2025-12-23", false)]
    [InlineData("2025-12-24", true)]
    [InlineData("2025-12-27", false)]
    public async Task LimitedTimeOfferStartsOnlyBetweenItsDates(string date, bool canStart)
    {
        var player = await GamePlayer.Create();
        player.MoveTo(Timestamp.FromDateTime(DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture)));
        Assert.Equal(canStart, player.Ask(() => TestOffers.Holiday.GetRequirement(ScheduleId.Forever).Satisfied()));
        if (!canStart)
            return;
        await player.StartPromotion(TestOffers.Holiday);
        Assert.Equal(TestOffers.Holiday.EndTime, player.Ask(() => ((ITimedPromoProgress)Running(TestOffers.Holiday)).EndTime));
    }

    /// <summary>Gives the player the materials for the next level of the barn, and upgrades it.</summary>
    static async Task UpgradeBarn(GamePlayer player)
    {
        await player.Give(player.Ask(() => GlobalConfigs.Instance.storage[Inventory.InstanceReadonly.storageLevel + 1].cost));
        await player.Play(new Inventory.UpgradeStorage());
    }

    /// <summary>Buys a product for real money, and returns what the player gets.</summary>
    static async Task<List<ItemStack>> Buy(GamePlayer player, string product)
    {
        var request = new TestRequests.Buy { productId = product };
        await player.Play(request);
        return request.GetResult().rewards!;
    }

    /// <summary>Returns whether a running offer has nothing to sell to the player at the moment.</summary>
    static bool IsHidden(GamePlayer player, PromoData data) => player.Ask(() => Running(data).Hidden);

    /// <summary>Returns the current player's progress in a running offer.</summary>
    static PromoProgress Running(PromoData data) => Promotions.InstanceReadonly.progress[data]!;

    /// <summary>Returns how the player's last offer of this kind ended, or null if none has ended.</summary>
    static PromoCompleteMode? Result(GamePlayer player, PromoData data) => player.Server<Promotions>().completed[data]?.completeMode;
}
