using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the market, from its sign in the town to the purchased items in the barn.</summary>
public sealed class MarketTests : GameTests
{
    static Inventory Wallet => Inventory.InstanceReadonly;

    [Fact]
    public void OffersAreBoughtOnceAndNewOnesCostDiamonds()
    {
        OpenMarket();
        var market = (MarketScreen)Top;
        Assert.False(MarketScreen.HasNewOffers);
        Assert.Equal(Market.InstanceReadonly.slots!.Length + 1, market.Stalls.Count());

        var stall = market.Stalls.First(card => card.data.offer?.type == MarketGeneratorType.Default);
        var (good, money) = (stall.data.offer!.reward[0], Wallet.money);
        int price = stall.data.offer.cost[0].amount, owned = Wallet.Count(good);
        // The second click of a double click must not buy anything else.
        App.Click(App.Center(stall.Rect));
        App.Click(App.Center(stall.Rect));
        App.Advance(4);
        Assert.Equal((money - price, owned + good.amount), (Wallet.money, Wallet.Count(good)));
        Assert.Null(Market.InstanceReadonly.slots[stall.data.index]);

        int cash = Wallet.cash - MarketScreen.SpeedupCashCost;
        ClickQuickly(App.Center(market.SpeedupButton.Rect));
        Assert.All(Market.InstanceReadonly.slots, Assert.NotNull);
        Assert.Equal(cash, Wallet.cash);

        int stalls = Market.InstanceReadonly.slots.Length;
        cash -= Market.InstanceReadonly.NextSlotCost;
        ClickQuickly(App.Center(market.Stalls.Last().Rect));
        Assert.Equal(stalls + 1, Market.InstanceReadonly.slots.Length);
        // The first of the quick clicks has bought the slot. The others must not buy the offer that has appeared in it.
        Assert.All(Market.InstanceReadonly.slots, Assert.NotNull);
        Assert.Equal(cash, Wallet.cash);
    }

    [Fact]
    public void SpecialOfferIsBoughtAfterAConfirmation()
    {
        OpenMarketWithSpecialOffer();
        var offer = Market.InstanceReadonly.slots![0]!;
        StartedGame.Exchange(() =>
        {
            ChooseFirstOffer();
            App.Click(((MarketSpecialOfferScreen)Top).BuyButton.Rect);
            App.Advance(4);
        }, offer.cost, offer.reward);
    }

    [Fact]
    public void SpecialOfferClosesWhenTheMarketReplacesItsOffers()
    {
        OpenMarketWithSpecialOffer();
        ChooseFirstOffer();
        Game.GoTo(Market.InstanceReadonly.UpdateTime + Duration.Seconds(1));
        App.Advance(2);
        Assert.IsType<MarketScreen>(Top);
    }

    /// <summary>The device's clock was ahead during the last visit to the market, so the stored time of this visit is in the future.</summary>
    [Fact]
    public void NewOffersAreMarkedAgainAfterAWrongClockIsCorrected()
    {
        OpenMarket();
        Game.RestartLater(Duration.Days(40));
        Tap();
        Assert.False(MarketScreen.HasNewOffers);
        Game.RestartLater(Duration.Days(-40));
        Assert.True(MarketScreen.HasNewOffers);
    }

    [Fact]
    public void NewOffersAreAnnouncedByASignWhileThePlayerIsInTheTown()
    {
        OpenMarket();
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        Assert.Null(GetSign());
        var time = Market.InstanceReadonly.UpdateTime;
        Game.GoTo(time + Duration.Minutes(1));
        App.Advance(3);
        Assert.True(Market.InstanceReadonly.updated >= time, "The market still has its old offers");
        Assert.NotNull(GetSign());

        static MarketTooltip? GetSign() => WorldController.Instance!.Home!.PlayerCity.GetSlot<MarketEntityBehaviour>()!.ui.GetEntityTooltip<MarketTooltip>();
    }

    /// <summary>The player opens the market at the moment when its offers are replaced.</summary>
    [Fact]
    public void MarketOpenedDuringAnUpdateShowsTheNewOffers()
    {
        OpenMarket();
        App.Await(ScreenController.Instance.CloseAllScreens());
        var time = Market.InstanceReadonly.UpdateTime;
        var opening = OpenAt(time);
        Game.GoTo(time + Duration.Seconds(1));
        App.Await(opening);
        Assert.True(Market.InstanceReadonly.updated >= time);

        static async Task OpenAt(Timestamp time)
        {
            await time;
            await ScreenController.Instance.GetScreenNow<MarketScreen>()!.Setup();
        }
    }

    void ClickQuickly(Vector2 position)
    {
        for (int i = 0; i < 4; i++)
        {
            App.Click(position);
            App.Advance(.1f);
        }
        App.Advance(2);
    }

    void OpenMarketWithSpecialOffer()
    {
        OpenMarket();
        App.Await(new AddSpecialOffer().WaitForServerApprove());
        App.Advance(1);
    }

    void ChooseFirstOffer()
    {
        App.Click(App.Center(((MarketScreen)Top).Stalls.First().Rect));
        App.Until(() => Top is MarketSpecialOfferScreen);
        App.Advance(1);
    }

    void OpenMarket()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 12;
            wallet.currency[CurrencyType.Money].Award(50000, info: null);
            wallet.currency[CurrencyType.Cash].Award(500, info: null);
        });
        Build("market");
        Tap();
    }

    void Tap()
    {
        App.Await(ScreenController.Instance.CloseAllScreens());
        WorldController.Instance!.Home!.PlayerCity.GetSlot<MarketEntityBehaviour>()!.Tap();
        App.Until(() => Top is MarketScreen);
        App.Advance(1);
    }

    /// <summary>Starts the construction of a building, and completes it an hour later.</summary>
    void Build(string name)
    {
        WorldController.Instance!.Home!.PlayerCity.GetSlot<CityBuildingBehaviour>(name).Tap();
        App.Advance(1);
        App.Click(((UnlockBuildingScreen)Top).ApplyButton.Rect);
        App.Advance(1);
        Game.RestartLater(Duration.Hours(1));
        WorldController.Instance!.Home!.PlayerCity.GetSlot<CityBuildingBehaviour>(name).Tap();
        App.Advance(4);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    sealed class AddSpecialOffer : Module<Market>.Request
    {
        protected override void Process(Market market) => market.slots![0] = new()
        {
            type = MarketGeneratorType.Special,
            cost = [ItemStack.Cash(7)],
            reward = [ItemStack.Item(GlobalConfigs.Instance.items.bread!, 3)],
        };
    }
}
