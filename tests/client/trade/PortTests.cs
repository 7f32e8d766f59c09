using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the screen of the port, where the player loads and unloads ships.</summary>
public sealed class PortTests : PortGameTests
{
    static Inventory Wallet => Inventory.InstanceReadonly;

    [Fact]
    public void ShipIsLoadedOnceAndUnloadedWithOneSweep()
    {
        var screen = OpenPort(goods: 20);
        var ship = screen.Ships.First();
        Assert.NotNull(Port.ui.GetEntityTooltip<PortTooltip>());
        // The ship shows its real cargo, so the decorative crates of its model are hidden.
        Assert.False(ShipObject.GetBelow<ModelParts>()!.Find("cargo")!.Active);

        LoadTheFirstCrateOnce(screen);
        SendShip(ship);
        Assert.True(Ship is { RequiredDone: true, finishTime.IsActive: true });
        Assert.Empty(ship.Required);
        Assert.Null(Port.ui.GetEntityTooltip<PortTooltip>());
        EndTheJourneyOnce(ship);
        Unload(ship);
    }

    /// <summary>The player closes the port while the last crate is closing, and opens it again before the ship would have left.</summary>
    [Fact]
    public void ReopenedPortShowsNoCratesOfAShipAtSea()
    {
        var screen = OpenPort(goods: 20);
        var ship = screen.Ships.First();
        Sweep(ship.Required);
        App.Until(() => ship.IsLeaving);
        screen.Close();
        App.Until(() => Top is MainScreen);
        Assert.True(ship.IsLeaving);
        OpenScreen();
        Assert.True(ship.SpeedupButton.Object.IsLive);
        Assert.Empty(ship.Required);
    }

    /// <param name="watches">Whether the player watches a video, which ends the journey. Otherwise the player waits for the ship.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void ShipReturnsToTheOpenScreenInTimeOrAfterAVideo(bool watches)
    {
        var ship = OpenPort(goods: 20).Ships.First();
        SendShip(ship);
        int cash = Wallet.cash;
        if (watches)
            Game.WatchVideo(ship.SpeedupAdsButton.Rect);
        else
            Game.GoTo(Ship.finishTime + Duration.Seconds(2));
        App.Until(() => Ship.IsFinish);
        App.Until(() => Top is CargoportScreen { Locked: false });
        App.Advance(1);
        Assert.Equal((cash, 3), (Wallet.cash, ship.Awards.Count()));
    }

    /// <summary>The player has eight sacks of wheat, and two crates need six each. So two sacks are left for the second one.</summary>
    [Fact]
    public void ItemsForOneCrateDontCountForTheNext()
    {
        var screen = OpenPort(goods: 8);
        App.Await(new AskForWheatTwice { amount = 6 }.WaitForServerApprove());
        App.Advance(1);
        var texts = screen.Ships.First().Required.Select(crate => crate.Object.GetBelow<CountPill>()!.Object.GetBelow<Label>()!.Text);
        Assert.Equal(["8/6", $"{CountPill.Red(2)}/6"], texts);
    }

    [Fact]
    public void BoughtShipIsLoadedWithATicketImmediately()
    {
        OpenPort(goods: 0);
        App.Await(ScreenController.Instance.CloseAllScreens());
        var ticket = ItemStack.Ticket(CargoportConfig.Instance.Ticket, 1);
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 12;
            wallet.AddCoins(5000);
            wallet.items[ticket.itemId] = 1;
        });
        var screen = OpenScreen();
        StartedGame.Exchange(() =>
        {
            App.Click(screen.BuyButton.Rect);
            App.Advance(2);
        }, price: Cargoport.InstanceReadonly.GetNextShipCost().cost, reward: []);
        Assert.NotNull(Port.SkinGroupViews[1].View);

        var second = screen.Ships.ElementAt(1);
        var order = second.data.ship!.required;
        StartedGame.Exchange(() =>
        {
            SelectFirstCrate(second);
            ClickAndWait(screen.ToolTip.TicketButton.Rect);
        }, price: [ticket], reward: [ItemStack.Experience(Cargoport.GetExperience(order[0].item))]);
        Assert.Equal([true, false, false], second.data.ship!.required.Select(slot => slot.done));
    }

    [Fact]
    public void MissingCargoIsOffered()
    {
        var screen = OpenPort(goods: 0);
        var ship = screen.Ships.First();
        Sweep(ship.Required);
        App.Advance(1);
        Assert.DoesNotContain(Ship.required, slot => slot.done);
        SelectFirstCrate(ship);
        App.Click(screen.ToolTip.LoadButton.Rect);
        App.Until(() => Top is NotEnoughResourcesPopup);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    [Fact]
    public void EscapeClosesTheTooltipOfACrateBeforeTheScreen()
    {
        var screen = OpenPort(goods: 0);
        SelectFirstCrate(screen.Ships.First());
        Assert.True(screen.ToolTip.Object.Active);
        App.Press(Key.Escape);
        App.Advance(1);
        Assert.False(screen.ToolTip.Object.Active);
        Assert.Same(screen, Top);
        App.Press(Key.Escape);
        App.Until(() => Top is MainScreen, 3);
    }

    /// <summary>Clicks the first crate, and waits until its tooltip accepts clicks.</summary>
    void SelectFirstCrate(CargoportShipView ship)
    {
        App.Click(App.Center(ship.Required.First().Rect));
        App.Advance(.6f);
    }

    void LoadTheFirstCrateOnce(CargoportScreen screen)
    {
        var ship = screen.Ships.First();
        var wheat = Ship.required[0].item;
        int owned = Wallet.Count(wheat);
        SelectFirstCrate(ship);
        App.Click(screen.ToolTip.LoadButton.Rect);
        // The second click hits the crate that has just been filled. This click must not take more wheat from the player.
        App.Click(App.Center(ship.Required.First().Rect));
        App.Advance(1);
        Assert.Equal(owned - wheat.amount, Wallet.Count(wheat));
        Assert.True(Ship is { required: [{ done: true }, { done: false }, { done: false }] });
    }

    /// <summary>Loads all crates with one sweep, and waits until the ship has left the screen.</summary>
    void SendShip(CargoportShipView ship)
    {
        Sweep(ship.Required);
        App.Advance(6);
    }

    /// <summary>Ends the journey for diamonds. Makes a double click, which must be paid only once.</summary>
    void EndTheJourneyOnce(CargoportShipView ship)
    {
        int cash = Wallet.cash, price = SharedUtils.GetSpeedupCashCost(Ship.finishTime);
        var button = App.Center(ship.SpeedupButton.Rect);
        App.Click(button);
        App.Click(button);
        App.Advance(4);
        Assert.Equal(cash - price, Wallet.cash);
        Assert.True(Ship.IsFinish);
    }

    void Unload(CargoportShipView ship)
    {
        int storage = Wallet.storage, cargo = Ship.award.Sum(slot => slot.item.amount);
        Sweep(ship.Awards);
        // The ship's bell announces the next order.
        App.Until(() => SoundEmitters.Runtime.Any(emitter => emitter.ClipGUID == "shipBell"), 3);
        // The cargo flies to the counter of the barn.
        App.Advance(3);
        Assert.Equal(storage + cargo, Wallet.storage);
        Assert.Equal(storage + cargo, FakeInventory.Storage);
        // The ship now waits for the cargo of the next order.
        Assert.True(Ship is { RequiredDone: false, finishTime.IsNull: true });
    }

    /// <summary>Makes the first ship ask for two crates of wheat.</summary>
    sealed class AskForWheatTwice : Module<Cargoport>.Request
    {
        public int amount;

        protected override void Process(Cargoport port)
        {
            var wheat = new CargoportItem { item = ItemStack.Item(GameData.All<ItemData>().Single(item => item.name == "wheat"), amount) };
            port.ships![0]!.required = [wheat, wheat];
        }
    }
}
