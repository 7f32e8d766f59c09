using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests the screen of the port, and the ships in the world.</summary>
public sealed class PortTests : GameTests
{
    static Inventory Wallet => Inventory.InstanceReadonly;
    static CargoportShip Ship => Cargoport.GetShip(0)!;
    static PortEntityBehaviour Port => WorldController.Instance!.Home!.PlayerCity.GetSlot<PortEntityBehaviour>()!;

    /// <summary>The first ship as an object of the world. New players have none before <see cref="Open"/>.</summary>
    static SceneObject Sailing => ((SkinGroupShipView)Port.SkinGroupViews[0]).ShipView.Object;

    [Theory]
    [InlineData("glass", ItemSource.Cargoport), InlineData("salt", ItemSource.Hydroplane)]
    public void ItemsThatNoShipBringsComeFromIslands(string item, ItemSource source) =>
        Assert.Equal(source, Origins.Of(ItemStack.Item(GameData.All<ItemData>().Single(data => data.name == item), 1))!.Source);

    [Fact]
    public void ShipIsLoadedOnceAndUnloadedWithOneSweep()
    {
        var screen = Open(goods: 20);
        var ship = screen.Ships.First();
        Assert.NotNull(Port.ui.GetEntityTooltip<PortTooltip>());
        // The ship shows its real cargo, so the decorative crates of its model are hidden.
        Assert.False(Sailing.GetBelow<ModelParts>()!.Find("cargo")!.Active);
        int wheat = Wallet.Count(Ship.required[0].item);
        App.Click(App.Center(ship.Required.First().Rect));
        App.Advance(.6f);
        // The second click hits the crate that has just been filled. This click must not take more wheat from the player.
        App.Click(screen.ToolTip.LoadButton.Rect);
        App.Click(App.Center(ship.Required.First().Rect));
        App.Advance(1);
        Assert.Equal(wheat - Ship.required[0].item.amount, Wallet.Count(Ship.required[0].item));
        Assert.True(Ship is { required: [{ done: true }, { done: false }, { done: false }] });

        Sweep(ship.Required);
        App.Advance(6);
        Assert.True(Ship is { RequiredDone: true, finishTime.IsActive: true });
        Assert.Empty(ship.Required);
        Assert.Null(Port.ui.GetEntityTooltip<PortTooltip>());

        int cash = Wallet.cash, price = SharedUtils.GetSpeedupCashCost(Ship.finishTime);
        var button = App.Center(ship.SpeedupButton.Rect);
        App.Click(button);
        App.Click(button);
        App.Advance(4);
        Assert.Equal(cash - price, Wallet.cash);
        Assert.True(Ship.IsFinish);

        int storage = Wallet.storage, brought = Ship.award.Sum(slot => slot.item.amount);
        Sweep(ship.Awards);
        // The ship's bell announces the next order.
        App.Until(() => SoundEmitters.Runtime.Any(emitter => emitter.ClipGUID == "shipBell"), 3);
        App.Advance(3);
        Assert.Equal(storage + brought, Wallet.storage);
        Assert.Equal(storage + brought, FakeInventory.Storage);
        // The ship now waits for the cargo of the next order.
        Assert.True(Ship is { RequiredDone: false, finishTime.IsNull: true });
    }

    /// <summary>The player closes the port while the last crate is closing, and opens it again before the ship would have left.</summary>
    [Fact]
    public void ReopenedPortShowsNoCratesOfAShipAtSea()
    {
        var screen = Open(goods: 20);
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
        var ship = Open(goods: 20).Ships.First();
        Sweep(ship.Required);
        App.Advance(6);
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

    [Fact]
    public void ItemsForOneCrateDontCountForTheNext()
    {
        Open(goods: 8);
        App.Await(new AskForWheat().WaitForServerApprove());
        App.Advance(1);
        var crates = ((CargoportScreen)Top).Ships.First().Required.ToArray();
        Assert.Equal(["8/6", $"{CountPill.Red(2)}/6"], crates.Select(crate => crate.Object.GetBelow<CountPill>()!.Object.GetBelow<Label>()!.Text));
    }

    sealed class AskForWheat : Module<Cargoport>.Request
    {
        protected override void Process(Cargoport port)
        {
            var wheat = new CargoportItem { item = ItemStack.Item(GameData.All<ItemData>().Single(item => item.name == "wheat"), 6) };
            port.ships![0]!.required = [wheat, wheat];
        }
    }

    [Fact]
    public void BoughtShipIsLoadedWithATicketImmediately()
    {
        Open(goods: 0);
        App.Await(ScreenController.Instance.CloseAllScreens());
        var ticket = ItemStack.Ticket(CargoportConfig.Instance.Ticket, 1);
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 12;
            wallet.currency[CurrencyType.Money].Award(5000, info: null);
            wallet.items[ticket.itemId] = 1;
        });
        var screen = OpenScreen();
        StartedGame.Exchange(() =>
        {
            App.Click(screen.BuyButton.Rect);
            App.Advance(2);
        }, price: Cargoport.InstanceReadonly.GetNextShipCost().cost, reward: []);
        Assert.NotNull(Port.SkinGroupViews[1].View);

        var ship = screen.Ships.ElementAt(1);
        StartedGame.Exchange(() =>
        {
            App.Click(App.Center(ship.Required.First().Rect));
            App.Advance(.6f);
            App.Click(screen.ToolTip.TicketButton.Rect);
            App.Advance(1);
        }, price: [ticket], reward: [ItemStack.Experience(Cargoport.GetExperience(ship.data.ship!.required[0].item))]);
        Assert.Equal([true, false, false], ship.data.ship!.required.Select(slot => slot.done));
    }

    [Fact]
    public void MissingCargoIsOffered()
    {
        var screen = Open(goods: 0);
        var ship = screen.Ships.First();
        Sweep(ship.Required);
        App.Advance(1);
        Assert.DoesNotContain(Ship.required, slot => slot.done);
        App.Click(App.Center(ship.Required.First().Rect));
        App.Advance(.6f);
        App.Click(screen.ToolTip.LoadButton.Rect);
        App.Until(() => Top is NotEnoughResourcesPopup);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    [Fact]
    public void EscapeClosesTheTooltipOfACrateBeforeTheScreen()
    {
        var screen = Open(goods: 0);
        App.Click(App.Center(screen.Ships.First().Required.First().Rect));
        App.Advance(.6f);
        Assert.True(screen.ToolTip.Object.Active);
        App.Press(Key.Escape);
        App.Advance(1);
        Assert.Equal((false, true), (screen.ToolTip.Object.Active, Top == screen));
        App.Press(Key.Escape);
        App.Until(() => Top is MainScreen, 3);
    }

    [Fact]
    public void ShipsKeepSailingWhileTheGameIsClosedAndKeepCargoWithoutRoom()
    {
        var berth = SendShip();
        App.Advance(12);
        Assert.InRange(Vector3.Distance(berth, Sailing.WorldPosition), 3, 30);

        Game.RestartLater(Ship.finishTime.TimeLeft - Duration.Seconds(20));
        Assert.True(Sailing.IsLive);
        Assert.InRange(Vector3.Distance(berth, Sailing.WorldPosition), 3, 30);
        Assert.Equal(Ship.required.Length, Sailing.GetBelow<ShipCargo>()!.Object.Children.Count(cargo => cargo.Children.Any(crate => crate.Active)));
        App.Advance(22);
        Assert.InRange(Vector3.Distance(berth, Sailing.WorldPosition), 0, .1f);
        // The game's clock counts whole seconds, so the game notices the arrival a little later.
        Game.GoTo(Ship.finishTime + Duration.Seconds(2));
        App.Advance(1);
        Assert.True(Ship.IsFinish);
        Assert.InRange(Vector3.Distance(berth, Sailing.WorldPosition), 0, .1f);

        // The barn has room for the first crate only.
        int room = Ship.award[0].item.amount;
        Game.RestartLater(Duration.Minutes(1), wallet =>
        {
            var wheat = GameData.All<ItemData>().Single(item => item.name == "wheat").itemId;
            wallet.items[wheat] += wallet.storageLimit - room - wallet.storage;
            wallet.storage = wallet.storageLimit - room;
        });
        Assert.True(Ship.IsFinish);
        Assert.InRange(Vector3.Distance(berth, Sailing.WorldPosition), 0, .1f);
        Sweep(OpenScreen().Ships.First().Awards);
        App.Until(() => Top is InventoryUpgradeScreen);
        Assert.Equal([true, false, false], Ship.award.Select(slot => slot.done));
        Assert.Equal(Wallet.storageLimit, Wallet.storage);
    }

    [Fact]
    public void ShipAtSeaIsShownAtTheQuayWhileASkinIsChosen()
    {
        var berth = SendShip();
        App.Advance(35);
        Assert.False(Sailing.Active);

        foreach (var (left, isThereAfterwards) in (ReadOnlySpan<(int, bool)>)[(600, false), (20, true)])
        {
            Game.GoTo(Ship.finishTime - Duration.Seconds(left));
            App.Await(ScreenController.Instance.Show<SkinScreen, SkinScreen.Data>(new(Port)));
            App.Advance(1);
            Assert.True(Sailing.IsLive);
            Assert.InRange(Vector3.Distance(berth, Sailing.WorldPosition), 0, .1f);
            App.Await(ScreenController.Instance.CloseAllScreens());
            App.Advance(35);
            Assert.Equal(isThereAfterwards, Sailing.Active);
        }
        Game.GoTo(Ship.finishTime + Duration.Seconds(2));
        App.Advance(1);
        Assert.True(Ship.IsFinish);
        Assert.InRange(Vector3.Distance(berth, Sailing.WorldPosition), 0, .1f);
    }

    /// <summary>In the scenario, the player's ship leaves the port. After the player has skipped the scenario, the ship must be at the quay.</summary>
    /// <param name="hasLeft">Whether the ship has left when the player skips the scenario.</param>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void ShipIsBackAfterTheScenarioOfItsFirstTrip(bool hasLeft)
    {
        Open(goods: 20);
        var berth = Sailing.WorldPosition;
        Scenario.Start(GameData.All<ScenarioData>().Single(scene => scene.assetName == "firstShipSails")).Forget();
        App.Advance(1);
        if (hasLeft)
            App.Until(() => Vector3.Distance(berth, Sailing.WorldPosition) > 3, 15);
        App.Press(Key.Escape);
        App.Until(() => Scenario.Active.Count == 0, 3);
        App.Advance(hasLeft ? 12 : .5f);
        Assert.InRange(Vector3.Distance(berth, Sailing.WorldPosition), 0, .1f);
    }

    /// <summary>The port's model can load late. Its crane must then start to work immediately.</summary>
    [Fact]
    public void CraneWorksAsSoonAsItIsVisible()
    {
        Open(goods: 0);
        Port.ClearView();
        App.Await(Port.UpdateFromProfile());
        Assert.Equal("work", Port.View!.Model.GetBelow<FBXAnimationController>()!.StateName);
    }

    [Fact]
    public void AClickOnAShipOpensThePort()
    {
        Open(goods: 0);
        App.Await(ScreenController.Instance.CloseAllScreens());
        var world = WorldController.Instance!;
        world.CameraController.MoveCameraTo(Sailing.WorldPosition);
        App.Advance(1);
        App.Click(world.WorldToScreenPos(Sailing.WorldPosition + Vector3.UnitY));
        App.Until(() => Top is CargoportScreen);
    }

    void Sweep(IEnumerable<UIComponent> crates)
    {
        var points = crates.Select(crate => App.Center(crate.Rect)).ToArray();
        App.Drag(20, points[0], points[^1]);
    }

    /// <summary>Loads the first ship, which then leaves.</summary>
    /// <returns>The ship's position at the quay.</returns>
    Vector3 SendShip()
    {
        Open(goods: 20);
        App.Await(ScreenController.Instance.CloseAllScreens());
        var berth = Sailing.WorldPosition;
        for (int i = 0; i < Ship.required.Length; i++)
            App.Await(new Cargoport.AddItemsRequest { itemIndex = i }.WaitForServerApprove());
        return berth;
    }

    CargoportScreen Open(int goods)
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 8;
            wallet.currency[CurrencyType.Cash].Award(500, info: null);
            foreach (string good in (string[])["wheat", "milk", "bread"])
            {
                var item = GameData.All<ItemData>().Single(item => item.name == good).itemId;
                wallet.storage += goods - wallet.items[item];
                wallet.items[item] = goods;
            }
        }, people: 100, build: city => city.lastDistrict = 1);
        return OpenScreen();
    }

    CargoportScreen OpenScreen()
    {
        Port.Tap();
        App.Until(() => Top is CargoportScreen { active: true });
        App.Advance(1);
        return (CargoportScreen)Top;
    }
}
