using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the pier with its planes, from the first flight to the cargo in the barn.</summary>
public sealed class PlaneTests : GameTests
{
    static Inventory Wallet => Inventory.InstanceReadonly;
    static HydroplanEntityBehaviour Pier => WorldController.Instance!.Home!.PlayerCity.GetSlot<HydroplanEntityBehaviour>()!;
    static Hydroplanes.Plane Plane => Hydroplanes.InstanceReadonly.planes![0]!;

    /// <summary>The first plane as an object of the world.</summary>
    static HydroplanePlaneView Seen => Pier.Object.GetBelow<HydroplanePlaneView>()!;

    [Fact]
    public void PlaneIsSentOnceAndUnloadedWithOneSweep()
    {
        BuildPier();
        // Each plane has its own jetty. The jetties of planes that the player doesn't have yet are hidden.
        Assert.False(Pier.View!.FindPart("stage2")!.Active);
        Pier.Tap();
        App.Until(() => Top is HydroplanScreen { active: true });
        App.Advance(1);
        var pier = (HydroplanScreen)Top;
        App.Click(App.Center(pier.Planes.First().Rect));
        App.Advance(3);
        App.Click(App.Center(pier.Planes.First().Rect));
        App.Advance(5);
        Assert.True(pier.Tip.Object.Active);
        App.Advance(.5f);
        Assert.False(pier.Tip.Object.Active);
        ClickTwice(pier.Islands[0].SelectButton!.Rect);
        App.Until(() => Top is IslandInfoScreen { active: true });
        App.Advance(1);
        int money = Wallet.money;
        ClickTwice(((IslandInfoScreen)Top).FlyButton.Rect);
        App.Advance(2);
        Assert.Equal(money - Plane.island!.flyCost[0].amount, Wallet.money);
        Assert.Same(pier, Top);

        // A click on this island works like a click on its button. The only plane is already flying, so a popup says that all planes are out.
        App.Click(App.Center(pier.Islands[0].Rect) + new Vector2(0, 40));
        App.Advance(1);
        App.Click(((IslandInfoScreen)Top).FlyButton.Rect);
        App.Until(() => Top is FreePlanesScreen { active: true });
        App.Advance(1);
        Top.Close();
        App.Advance(1);

        int cash = Wallet.cash, price = SharedUtils.GetSpeedupCashCost(Plane.finishTime, SpeedupType.Hydroplane);
        App.Click(pier.Planes.First().ActionButton!.Rect);
        App.Advance(1);
        Assert.Equal(cash - price, Wallet.cash);
        Assert.True(Plane.IsFinishFly && ChestScreenHydro.IsNewAward(0));

        App.Click(pier.Planes.First().ActionButton!.Rect);
        App.Until(() => Top is ChestScreenHydro { active: true });
        App.Advance(1);
        var chest = (ChestScreenHydro)Top;
        var middle = App.Center(pier.Rect);
        App.Click(middle);
        App.Advance(1);
        int storage = Wallet.storage, brought = Plane.award!.Sum(slot => slot.award.amount);
        App.Drag(20, App.Center(chest.Awards[0].Rect), App.Center(chest.Awards[2].Rect));
        App.Until(() => Top is HydroplanScreen { active: true });
        App.Advance(4);
        Assert.Equal((storage + brought, storage + brought), (Wallet.storage, FakeInventory.Storage));
        Assert.True(Plane.IsReadyToFly);
    }

    [Fact]
    public void IslandShowsEveryItemOfAPrice()
    {
        var island = GameData.All<HydroplaneIslandData>().First();
        var usual = island.flyCost;
        try
        {
            island.flyCost = [.. usual, ItemStack.Cash(2)];
            App.Await(ScreenController.Screen<IslandInfoScreen>().Show(island));
            Assert.Equal("", ((IslandInfoScreen)Top).FlyButton.Price);
            Assert.Equal(island.flyCost, Top.Object.AllBelow<ItemStackView>().ToArray().Select(view => view.Data));
        }
        finally
        {
            island.flyCost = usual;
        }
    }

    [Fact]
    public void IslandIsShownThenBoughtAndOpenedWithDiamonds()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 22;
            wallet.currency[CurrencyType.Money].Award(5000, info: null);
            wallet.currency[CurrencyType.Cash].Award(500, info: null);
        });
        App.Await(ScreenController.Screen<HydroplanScreen>().Show());
        App.Advance(1);
        var island = ((HydroplanScreen)Top).Islands[1];
        App.Click(island.SelectButton!.Rect);
        App.Until(() => Top is BuySomethingScreen { active: true });
        App.Advance(1);
        Assert.NotNull(Top.Object.GetBelow<UIPrefabView>()?.view);
        int money = Wallet.money;
        App.Click(((BuySomethingScreen)Top).BuyButton.Rect);
        App.Advance(1);
        Assert.Equal((money - island.Island.islandCost[0].amount, IslandView.PopUpState.TimerNotPassed), (Wallet.money, island.GetState()));
        StartedGame.Exchange(() =>
        {
            App.Click(island.SelectButton!.Object);
            App.Advance(1);
        }, price: [ItemStack.Cash(SharedUtils.GetSpeedupCashCost(Hydroplanes.InstanceReadonly.boughtIslands![island.Island.itemId]))], reward: []);
        App.Click(island.SelectButton!.Object);
        App.Until(() => Top is IslandInfoScreen);
    }

    /// <summary>The player buys a second plane, sends it away, calls it back with diamonds, and unloads it.</summary>
    [Fact]
    public void BoughtPlaneCanFlyImmediately()
    {
        BuildPier();
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 17, people: 200);
        App.Await(ScreenController.Screen<HydroplanScreen>().Show());
        App.Advance(1);
        var berth = ((HydroplanScreen)Top).Planes.ElementAt(1);
        StartedGame.Exchange(() =>
        {
            App.Click(berth.ActionButton!.Rect);
            App.Advance(2);
        }, price: Hydroplanes.InstanceReadonly.GetNextPlaneCost().cost, reward: []);
        App.Await(new Hydroplanes.SendPlaneRequest { planeId = 1, itemId = HydroplaneData.Instance.Islands.First().itemId }.WaitForServerApprove());
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(10);
        Pier.Object.AllBelow<HydroplanePlaneView>().ToArray()[1].Tap();
        App.Until(() => Top is HydroSpeedupScreen { Locked: false });
        App.Advance(1);
        var second = Hydroplanes.InstanceReadonly.planes![1]!;
        StartedGame.Exchange(() =>
        {
            App.Click(((HydroSpeedupScreen)Top).SpeedUpPlaneButton.Rect);
            App.Advance(2);
        }, price: [ItemStack.Cash(SharedUtils.GetSpeedupCashCost(second.finishTime, SpeedupType.Hydroplane))], reward: []);

        App.Await(ScreenController.Screen<HydroplanScreen>().Show());
        App.Advance(1);
        App.Click(berth.ActionButton!.Rect);
        App.Until(() => Top is ChestScreenHydro { active: true });
        App.Advance(1);
        App.Click(App.Center(Top.Rect));
        App.Advance(1);
        var awards = ((ChestScreenHydro)Top).Awards;
        StartedGame.Exchange(() =>
        {
            App.Drag(20, App.Center(awards[0].Rect), App.Center(awards[2].Rect));
            App.Until(() => Top is HydroplanScreen);
        }, price: [], reward: Hydroplanes.InstanceReadonly.planes[1]!.award!.SelectMany(slot => slot.FullAward));
        Assert.True(Hydroplanes.InstanceReadonly.planes[1]!.IsReadyToFly);

        // The next time, the player watches the plane until it returns.
        App.Await(new Hydroplanes.SendPlaneRequest { planeId = 1, itemId = HydroplaneData.Instance.Islands.First().itemId }.WaitForServerApprove());
        Game.GoTo(Hydroplanes.InstanceReadonly.planes[1]!.finishTime + Duration.Minutes(1));
        App.Advance(2);
        App.Click(berth.ActionButton!.Rect);
        App.Advance(2);
        Assert.IsType<ChestScreenHydro>(Top);
    }

    /// <summary>During one tale, the river is low. The islands and planes on the screen of the pier must be in the water anyway.</summary>
    [Fact]
    public void ScreenOfThePierShowsTheUsualWaterLevelWhileTheRiverIsLow()
    {
        var terrain = TerrainWorldComponent.Get()!;
        terrain.SetState(TerrainType.ShallowWater);
        App.Await(ScreenController.Screen<HydroplanScreen>().Show());
        App.Until(() => !Cameras.Instance!.IsWorldVisible);
        // The world is hidden now, so it becomes visible only for pictures.
        var levels = new List<TerrainType>();
        var stop = Cameras.Instance!.VisibilityChanged.Follow(_ => levels.Add(GetLevel()));
        Top.CaptureWorld().Dispose();
        stop();
        Assert.Equal([TerrainType.Default, TerrainType.Default], levels);
        Assert.Equal(TerrainType.ShallowWater, GetLevel());

        TerrainType GetLevel() => terrain.states.Single(state => state.container!.Active).type;
    }

    [Fact]
    public void PlanesKeepFlyingWhileTheGameIsClosed()
    {
        BuildPier();
        App.Await(new Hydroplanes.SendPlaneRequest { itemId = HydroplaneData.Instance.Islands.First().itemId }.WaitForServerApprove());
        App.Advance(10);
        Assert.InRange(DistanceToView, 5, 60);

        Game.RestartLater(Plane.finishTime.TimeLeft - Duration.Seconds(10));
        App.Advance(1);
        Assert.True(Seen.View!.Object.IsLive);
        Assert.InRange(DistanceToView, 3, 60);
        App.Advance(12);
        Assert.InRange(DistanceToView, 0, .1f);

        Game.RestartLater(Duration.Minutes(1));
        App.Advance(1);
        Assert.InRange(DistanceToView, 0, .1f);
        Assert.Equal(
            Plane.award!.Select(slot => $"{slot.award.amount}"),
            Seen.ui.GetEntityTooltip<HydroplaneReadyTooltip>()!.Object.AllBelow<Amount>().ToArray().Select(good => good.Text));
        Seen.Tap();
        App.Until(() => Top is ChestScreenHydro { active: true });

        // A long press works like a click.
        App.Await(ScreenController.Instance.CloseAllScreens());
        var world = WorldController.Instance!;
        world.CameraController.SetCameraPosition(Seen.Object.WorldPosition);
        App.Advance(1);
        App.Press(world.WorldToScreenPos(Seen.Object.WorldPosition + new Vector3(0, .5f, 0)));
        App.Advance(1);
        App.Release();
        App.Until(() => Top is ChestScreenHydro { active: true });
    }

    [Fact]
    public void PlaneIsAtItsPierAfterARestartDuringTheFirstFlight()
    {
        BuildPier();
        Scenario.Start(GameData.All<ScenarioData>().Single(scene => scene.assetName == "firstFlightLeaves")).Forget();
        App.Until(() => DistanceToView > 3, 15);
        Game.RestartLater(Duration.Zero);
        Assert.InRange(DistanceToView, 0, .1f);
    }

    /// <summary>The distance between the plane and its position at the pier, in world units.</summary>
    static float DistanceToView => Vector3.Distance(Seen.Object.WorldPosition, Seen.View!.Object.WorldPosition);

    void ClickTwice(UIRect button)
    {
        var position = App.Center(button);
        App.Click(position);
        App.Click(position);
    }

    /// <summary>Starts the construction of the pier, and completes it two hours later.</summary>
    void BuildPier()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 14;
            wallet.currency[CurrencyType.Money].Award(5000, info: null);
            wallet.currency[CurrencyType.Cash].Award(500, info: null);
            wallet.SetItems(8, "plank", "metal");
        }, people: 100, build: city => city.lastDistrict = 1);
        Pier.Tap();
        App.Advance(1);
        App.Click(((UnlockBuildingScreen)Top).ApplyButton.Rect);
        App.Advance(1);
        Game.RestartLater(Duration.Hours(2));
        Pier.Tap();
        App.Advance(4);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }
}
