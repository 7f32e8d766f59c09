using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the market, from its sign in the town to the purchased items in the barn.</summary>
public sealed class MarketTests : GameTests
{
    static Inventory Wallet => Inventory.InstanceReadonly;
    static Market Module => Market.InstanceReadonly;
    static MarketEntityBehaviour Building => WorldController.Instance!.Home!.PlayerCity.GetSlot<MarketEntityBehaviour>()!;

    [Fact]
    public void OffersAreBoughtOnceAndNewOnesCostDiamonds()
    {
        BuildMarket();
        var screen = OpenMarket();
        Assert.False(MarketScreen.HasNewOffers);
        // The last stall is for sale.
        Assert.Equal(Module.slots!.Length + 1, screen.Stalls.Count());
        BuyOfferWithADoubleClick(screen);
        BuyNewOffers(screen);
        BuyStall(screen);
    }

    [Fact]
    public void SpecialOfferIsBoughtAfterAConfirmation()
    {
        BuildMarket();
        var screen = OpenMarket();
        AddSpecialOffer();
        var offer = Module.slots![0]!;
        StartedGame.Exchange(() =>
        {
            App.Click(ChooseSpecialOffer(screen).BuyButton.Rect);
            App.Advance(4);
        }, offer.cost, offer.reward);
    }

    [Fact]
    public void SpecialOfferClosesWhenTheMarketReplacesItsOffers()
    {
        BuildMarket();
        var screen = OpenMarket();
        AddSpecialOffer();
        ChooseSpecialOffer(screen);
        Game.GoTo(Module.UpdateTime + Duration.Seconds(1));
        App.Advance(2);
        Assert.IsType<MarketScreen>(Top);
    }

    /// <summary>The device's clock was ahead during the last visit to the market, so the stored time of this visit is in the future.</summary>
    [Fact]
    public void NewOffersAreMarkedAgainAfterAWrongClockIsCorrected()
    {
        BuildMarket();
        OpenMarket();
        Game.RestartLater(Duration.Days(40));
        OpenMarket();
        Assert.False(MarketScreen.HasNewOffers);
        Game.RestartLater(Duration.Days(-40));
        Assert.True(MarketScreen.HasNewOffers);
    }

    [Fact]
    public void NewOffersAreAnnouncedByASignWhileThePlayerIsInTheTown()
    {
        BuildMarket();
        OpenMarket();
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        Assert.Null(Building.ui.GetEntityTooltip<MarketTooltip>());
        var time = Module.UpdateTime;
        Game.GoTo(time + Duration.Minutes(1));
        App.Advance(3);
        Assert.True(Module.updated >= time, "The market still has its old offers");
        Assert.NotNull(Building.ui.GetEntityTooltip<MarketTooltip>());
    }

    /// <summary>The player opens the market at the moment when its offers are replaced.</summary>
    [Fact]
    public void MarketOpenedDuringAnUpdateShowsTheNewOffers()
    {
        BuildMarket();
        OpenMarket();
        App.Await(ScreenController.Instance.CloseAllScreens());
        var time = Module.UpdateTime;
        var opening = PrepareScreenAt(time);
        Game.GoTo(time + Duration.Seconds(1));
        App.Await(opening);
        Assert.True(Module.updated >= time);

        // This starts in the same frame as the update, before the server has answered.
        static async Task PrepareScreenAt(Timestamp time)
        {
            await time;
            await ScreenController.Instance.GetScreenNow<MarketScreen>()!.Setup();
        }
    }

    void BuyOfferWithADoubleClick(MarketScreen screen)
    {
        var stall = screen.Stalls.First(card => card.data.offer?.type == MarketGeneratorType.Default);
        var offer = stall.data.offer!;
        var good = offer.reward[0];
        int money = Wallet.money, price = offer.cost[0].amount, owned = Wallet.Count(good);
        // The second click must not buy anything else.
        App.Click(App.Center(stall.Rect));
        App.Click(App.Center(stall.Rect));
        App.Advance(4);
        Assert.Equal((money - price, owned + good.amount), (Wallet.money, Wallet.Count(good)));
        Assert.Null(Module.slots![stall.data.index]);
    }

    void BuyNewOffers(MarketScreen screen)
    {
        int cash = Wallet.cash, price = MarketScreen.SpeedupCashCost;
        ClickQuickly(screen.SpeedupButton);
        Assert.All(Module.slots!, Assert.NotNull);
        Assert.Equal(cash - price, Wallet.cash);
    }

    void BuyStall(MarketScreen screen)
    {
        int cash = Wallet.cash, price = Module.NextSlotCost, stalls = Module.slots!.Length;
        ClickQuickly(screen.Stalls.Last());
        Assert.Equal(stalls + 1, Module.slots.Length);
        // The first of the quick clicks has bought the stall. The others must not buy the offer that has appeared in it.
        Assert.All(Module.slots, Assert.NotNull);
        Assert.Equal(cash - price, Wallet.cash);
    }

    void ClickQuickly(UIComponent target)
    {
        var position = App.Center(target.Rect);
        for (int i = 0; i < 4; i++)
        {
            App.Click(position);
            App.Advance(.1f);
        }
        App.Advance(2);
    }

    /// <summary>Replaces the first offer with a special one.</summary>
    void AddSpecialOffer()
    {
        App.Await(new SetSpecialOffer().WaitForServerApprove());
        App.Advance(1);
    }

    /// <summary>Clicks the special offer, which opens a screen of its own.</summary>
    MarketSpecialOfferScreen ChooseSpecialOffer(MarketScreen screen)
    {
        App.Click(App.Center(screen.Stalls.First().Rect));
        return WaitFor<MarketSpecialOfferScreen>();
    }

    MarketScreen OpenMarket()
    {
        App.Await(ScreenController.Instance.CloseAllScreens());
        Building.Tap();
        return WaitFor<MarketScreen>();
    }

    /// <summary>Gives the player coins and diamonds, starts the construction of the market, and completes it an hour later.</summary>
    void BuildMarket()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 12;
            wallet.AddCoins(50000);
            wallet.AddDiamonds(500);
        });
        Building.Tap();
        App.Advance(1);
        ClickAndWait(((UnlockBuildingScreen)Top).ApplyButton.Rect);
        Game.RestartLater(Duration.Hours(1));
        Building.Tap();
        App.Advance(4);
    }

    sealed class SetSpecialOffer : Module<Market>.Request
    {
        protected override void Process(Market market) => market.slots![0] = new()
        {
            type = MarketGeneratorType.Special,
            cost = [ItemStack.Cash(7)],
            reward = [ItemStack.Item(GlobalConfigs.Instance.items.bread!, 3)],
        };
    }
}
