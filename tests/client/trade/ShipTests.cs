using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the ship and the port in the town.</summary>
public sealed class ShipTests : PortGameTests
{
    /// <summary>The ship's position at the quay.</summary>
    Vector3 _quay;

    float DistanceFromQuay => Vector3.Distance(_quay, ShipObject.WorldPosition);

    [Fact]
    public void ShipsKeepSailingWhileTheGameIsClosed()
    {
        SendShip();
        App.Advance(12);
        AssertIsVisibleAtSea();

        // The player comes back twenty seconds before the ship.
        Game.RestartLater(Ship.finishTime.TimeLeft - Duration.Seconds(20));
        AssertIsVisibleAtSea();
        AssertCarriesItsCrates();
        App.Advance(22);
        AssertIsAtTheQuay();
        EndJourney();
    }

    [Fact]
    public void CargoForWhichTheBarnHasNoRoomStaysOnTheShip()
    {
        SendShip();
        Game.GoTo(Ship.finishTime + Duration.Seconds(2));
        int room = Ship.award[0].item.amount;
        Game.RestartLater(Duration.Minutes(1), wallet => wallet.FillBarn(room));
        Assert.True(Ship.IsFinish);
        AssertIsAtTheQuay();
        // There is room for the first crate only.
        Sweep(OpenScreen().Ships.First().Awards);
        App.Until(() => Top is InventoryUpgradeScreen);
        Assert.Equal([true, false, false], Ship.award.Select(slot => slot.done));
        Assert.Equal(Inventory.InstanceReadonly.storageLimit, Inventory.InstanceReadonly.storage);
    }

    [Fact]
    public void ShipAtSeaIsShownAtTheQuayWhileASkinIsChosen()
    {
        SendShip();
        // Waits until the ship is out of sight.
        App.Advance(35);
        Assert.False(ShipObject.Active);

        ChooseSkin(secondsBeforeArrival: 600);
        Assert.False(ShipObject.Active);
        // The ship is already on its way back, so the player sees it afterwards.
        ChooseSkin(secondsBeforeArrival: 20);
        Assert.True(ShipObject.Active);
        EndJourney();
    }

    /// <summary>In the scenario, the player's ship leaves the port. After the player has skipped the scenario, the ship must be at the quay.</summary>
    /// <param name="hasLeft">Whether the ship has left when the player skips the scenario.</param>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void ShipIsBackAfterTheScenarioOfItsFirstTrip(bool hasLeft)
    {
        OpenPort(goods: 20);
        _quay = ShipObject.WorldPosition;
        Scenario.Start(GameData.All<ScenarioData>().Single(scene => scene.assetName == "firstShipSails")).Forget();
        App.Advance(1);
        if (hasLeft)
            App.Until(() => DistanceFromQuay > 3, 15);
        App.Press(Key.Escape);
        App.Until(() => Scenario.Active.Count == 0, 3);
        // If the ship has left, it needs some time to sail back.
        App.Advance(hasLeft ? 12 : .5f);
        AssertIsAtTheQuay();
    }

    /// <summary>The port's model can load late. Its crane must then start to work immediately.</summary>
    [Fact]
    public void CraneWorksAsSoonAsItIsVisible()
    {
        OpenPort(goods: 0);
        Port.ClearView();
        App.Await(Port.UpdateFromProfile());
        Assert.Equal("work", Port.View!.Model.GetBelow<FBXAnimationController>()!.StateName);
    }

    [Fact]
    public void AClickOnAShipOpensThePort()
    {
        OpenPort(goods: 0);
        App.Await(ScreenController.Instance.CloseAllScreens());
        var world = WorldController.Instance!;
        world.CameraController.MoveCameraTo(ShipObject.WorldPosition);
        App.Advance(1);
        App.Click(world.WorldToScreenPos(ShipObject.WorldPosition + Vector3.UnitY));
        App.Until(() => Top is CargoportScreen);
    }

    /// <summary>Loads the ship without the screen of the port, so that it leaves.</summary>
    void SendShip()
    {
        OpenPort(goods: 20);
        App.Await(ScreenController.Instance.CloseAllScreens());
        _quay = ShipObject.WorldPosition;
        for (int i = 0; i < Ship.required.Length; i++)
            App.Await(new Cargoport.AddItemsRequest { itemIndex = i }.WaitForServerApprove());
    }

    /// <summary>Opens the screen for skins, checks that the ship is at the quay while it is open, and closes it again.</summary>
    void ChooseSkin(int secondsBeforeArrival)
    {
        Game.GoTo(Ship.finishTime - Duration.Seconds(secondsBeforeArrival));
        App.Await(ScreenController.Instance.Show<SkinScreen, SkinScreen.Data>(new(Port)));
        App.Advance(1);
        Assert.True(ShipObject.IsLive);
        AssertIsAtTheQuay();
        App.Await(ScreenController.Instance.CloseAllScreens());
        // If the ship is still far away, it is out of sight again after this time.
        App.Advance(35);
    }

    /// <summary>Moves the clock to the end of the journey, and checks that the ship is at the quay.</summary>
    void EndJourney()
    {
        // The game's clock counts whole seconds, so the game notices the arrival a little later.
        Game.GoTo(Ship.finishTime + Duration.Seconds(2));
        App.Advance(1);
        Assert.True(Ship.IsFinish);
        AssertIsAtTheQuay();
    }

    void AssertIsAtTheQuay() => Assert.InRange(DistanceFromQuay, 0, .1f);

    void AssertIsVisibleAtSea()
    {
        Assert.True(ShipObject.IsLive);
        Assert.InRange(DistanceFromQuay, 3, 30);
    }

    static void AssertCarriesItsCrates()
    {
        var deck = ShipObject.GetBelow<ShipCargo>()!.Object;
        Assert.Equal(Ship.required.Length, deck.Children.Count(place => place.Children.Any(crate => crate.Active)));
    }
}
