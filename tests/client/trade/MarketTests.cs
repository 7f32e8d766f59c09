using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The market, from its sign over the town to the goods in the barn.</summary>
public sealed class MarketTests : GameTests
{
    static Inventory Wallet => Inventory.InstanceReadonly;

    [Fact]
    public void GoodsAreBoughtOnceAndNewOnesComeForDiamonds()
    {
        OpenMarket();
        var market = (MarketScreen)Top;
        Assert.False(MarketScreen.HasNewOffers);
        Assert.Equal(Market.InstanceReadonly.slots!.Length + 1, market.Stalls.Count());

        var stall = market.Stalls.First(card => card.data.offer?.type == MarketGeneratorType.Default);
        var (good, money) = (stall.data.offer!.reward[0], Wallet.money);
        int price = stall.data.offer.cost[0].amount, owned = Wallet.Count(good);
        // A second click mustn't buy the next thing.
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
        // Its goods have come to lie under the pointer.
        Assert.All(Market.InstanceReadonly.slots, Assert.NotNull);
        Assert.Equal(cash, Wallet.cash);
    }

    /// <summary>The device remembers a visit that is still to come.</summary>
    [Fact]
    public void NewGoodsAreNewsAgainWhenAClockThatWasAheadIsSetRight()
    {
        OpenMarket();
        Game.RestartLater(Duration.Days(40));
        Tap();
        Assert.False(MarketScreen.HasNewOffers);
        Game.RestartLater(Duration.Days(-40));
        Assert.True(MarketScreen.HasNewOffers);
    }

    /// <summary>The market fetches them by itself at that moment, and its window does, too. The server gives them once.</summary>
    [Fact]
    public void WhoeverOpensTheMarketJustWhenNewGoodsComeSeesThem()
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

    void ClickQuickly(Vector2 place)
    {
        for (int i = 0; i < 4; i++)
        {
            App.Click(place);
            App.Advance(.1f);
        }
        App.Advance(2);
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

    /// <summary>The player begins it, and comes back when it stands.</summary>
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
}
