using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the screen of the pier, where the player buys, sends and unloads planes.</summary>
public sealed class PlaneTests : PierGameTests
{
    static Inventory Wallet => Inventory.InstanceReadonly;
    static Hydroplanes.Plane FirstPlane => Hydroplanes.InstanceReadonly.planes![0]!;
    static Hydroplanes.Plane SecondPlane => Hydroplanes.InstanceReadonly.planes![1]!;

    /// <summary>The tip is visible for 5.2 seconds. A second click starts this time again.</summary>
    [Fact]
    public void ClicksOnAWaitingPlaneShowATip()
    {
        BuildPier();
        var screen = OpenPier();
        var plane = App.Center(screen.Planes.First().Rect);
        App.Click(plane);
        App.Advance(3);
        App.Click(plane);
        App.Advance(5);
        Assert.True(screen.Tip.Object.Active);
        App.Advance(.5f);
        Assert.False(screen.Tip.Object.Active);

        // The player follows the tip only now.
        ClickAndWait(screen.Islands[0].SelectButton.Rect);
        Assert.IsType<IslandInfoScreen>(Top);
    }

    [Fact]
    public void PlaneIsSentOnceAndUnloadedWithOneSweep()
    {
        BuildPier();
        Pier.Tap();
        var screen = WaitFor<HydroplanScreen>();
        SendTheOnlyPlane(screen);
        AssertNoOtherPlaneCanBeSent(screen);
        EndTheFlight(screen);

        int storage = Wallet.storage, cargo = FirstPlane.award!.Sum(slot => slot.award.amount);
        Unload(screen.Planes.First());
        Assert.Equal(storage + cargo, Wallet.storage);
        Assert.True(FirstPlane.IsReadyToFly);
        // The barn's counter leaves out items that are still flying to it.
        App.Until(() => FakeInventory.Storage == Wallet.storage);
    }

    [Fact]
    public void BoughtPlaneGetsItsOwnJetty()
    {
        BuildPier();
        Assert.False(IsSecondJettyVisible());
        BuySecondPlane();
        Assert.True(IsSecondJettyVisible());

        static bool IsSecondJettyVisible() => Pier.View!.FindPart("stage2")!.Active;
    }

    [Fact]
    public void BoughtPlaneCanFlyImmediately()
    {
        BuildPier();
        BuySecondPlane();
        SendPlane(index: 1);
        App.Await(ScreenController.Instance.CloseAllScreens());
        EndTheSecondFlight();
        var plane = OpenPier().Planes.ElementAt(1);
        StartedGame.Exchange(() => Unload(plane), price: [], reward: SecondPlane.FullAward);
        Assert.True(SecondPlane.IsReadyToFly);
    }

    [Fact]
    public void PlaneThatLandsWhileThePlayerWatchesCanBeUnloaded()
    {
        BuildPier();
        var plane = OpenPier().Planes.First();
        SendPlane(index: 0);
        Game.GoTo(FirstPlane.finishTime + Duration.Minutes(1));
        // During a flight, the screen updates the plane and its button once a second.
        App.Advance(2);
        Unload(plane);
        Assert.True(FirstPlane.IsReadyToFly);
    }

    HydroplanScreen OpenPier()
    {
        App.Await(ScreenController.Screen<HydroplanScreen>().Show());
        return WaitFor<HydroplanScreen>();
    }

    /// <summary>Starts the game again with the level and the population that the second plane requires, and buys the plane.</summary>
    void BuySecondPlane()
    {
        int level = Hydroplanes.InstanceReadonly.GetNextRequiredLevel();
        var offer = Hydroplanes.InstanceReadonly.GetNextPlaneCost();
        Game.RestartLater(Duration.Zero, wallet => wallet.level = level, people: offer.requiredPopulation);
        ClickAndPay(OpenPier().Planes.ElementAt(1).ActionButton!.Rect, offer.cost);
    }

    /// <summary>Sends the plane with a double click on each button, and checks that the flight is paid only once.</summary>
    void SendTheOnlyPlane(HydroplanScreen screen)
    {
        ClickTwice(screen.Islands[0].SelectButton.Rect);
        var island = WaitFor<IslandInfoScreen>();
        int money = Wallet.money;
        ClickTwice(island.FlyButton.Rect);
        App.Advance(2);
        Assert.Equal(money - FirstPlane.island!.flyCost[0].amount, Wallet.money);
        Assert.Same(screen, Top);
    }

    /// <summary>Tries to send another plane to the same island, and checks that the popup for players without a free plane opens.</summary>
    void AssertNoOtherPlaneCanBeSent(HydroplanScreen screen)
    {
        // A click on the picture of the island works like a click on its button.
        App.Click(App.Center(screen.Islands[0].Rect) + new Vector2(0, 40));
        App.Advance(1);
        App.Click(((IslandInfoScreen)Top).FlyButton.Rect);
        WaitFor<FreePlanesScreen>().Close();
        App.Advance(1);
    }

    /// <summary>Ends the flight for diamonds.</summary>
    void EndTheFlight(HydroplanScreen screen)
    {
        int cash = Wallet.cash, price = SharedUtils.GetSpeedupCashCost(FirstPlane.finishTime, SpeedupType.Hydroplane);
        ClickAndWait(screen.Planes.First().ActionButton!.Rect);
        Assert.Equal(cash - price, Wallet.cash);
        Assert.True(FirstPlane.IsFinishFly && ChestScreenHydro.IsNewAward(0));
    }

    /// <summary>Ends the flight of the second plane for diamonds, starting with a click on the plane in the town.</summary>
    void EndTheSecondFlight()
    {
        var plane = Pier.Object.AllBelow<HydroplanePlaneView>().ToArray()[1];
        // The sign with the remaining time appears during the take-off. Until then, a click on the plane opens the screen of the pier.
        App.Until(() => plane.ui.GetEntityTooltip<HydroplaneSpeedupTooltip>() is { Shown: true });
        plane.Tap();
        var question = WaitFor<HydroSpeedupScreen>();
        int price = SharedUtils.GetSpeedupCashCost(SecondPlane.finishTime, SpeedupType.Hydroplane);
        ClickAndPay(question.SpeedUpPlaneButton.Rect, [ItemStack.Cash(price)]);
    }

    /// <summary>Clicks a button, and checks that this costs exactly the price and changes nothing else in the wallet.</summary>
    void ClickAndPay(UIRect button, IEnumerable<ItemStack> price) => StartedGame.Exchange(() =>
    {
        App.Click(button);
        App.Advance(2);
    }, price, reward: []);

    /// <summary>Opens the chest of a plane that has landed, and sweeps over the three items in it.</summary>
    void Unload(HydroplanePierView plane)
    {
        App.Click(plane.ActionButton!.Rect);
        var chest = WaitFor<ChestScreenHydro>();
        // The first click opens the lid.
        App.Click(App.Center(chest.Rect));
        App.Advance(1);
        App.Drag(20, App.Center(chest.Awards[0].Rect), App.Center(chest.Awards[2].Rect));
        App.Until(() => Top is HydroplanScreen { active: true });
    }

    void ClickTwice(UIRect button)
    {
        var position = App.Center(button);
        App.Click(position);
        App.Click(position);
    }
}
