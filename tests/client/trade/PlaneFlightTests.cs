using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests the planes in the town, which take off from the pier and land there again.</summary>
public sealed class PlaneFlightTests : PierGameTests
{
    /// <summary>The first plane as an object of the world. The object stays at the pier, and only its view flies.</summary>
    static HydroplanePlaneView Plane => Pier.Object.GetBelow<HydroplanePlaneView>()!;

    /// <summary>The distance between the visible plane and its position at the pier, in world units.</summary>
    static float DistanceFromPier => Vector3.Distance(Plane.Object.WorldPosition, Plane.View!.Object.WorldPosition);

    static Duration TimeLeft => Plane.PlaneData.finishTime.TimeLeft;

    /// <summary>The plane takes off while the player is watching, and returns after a restart of the game.</summary>
    [Fact]
    public void PlanesKeepFlyingWhileTheGameIsClosed()
    {
        BuildPier();
        SendPlane(index: 0);
        App.Advance(10);
        AssertIsInTheAir();

        Game.RestartLater(TimeLeft - Duration.Seconds(10));
        App.Advance(1);
        AssertIsInTheAir();
        App.Advance(12);
        AssertIsAtThePier();
    }

    [Fact]
    public void PlaneThatHasLandedShowsItsCargo()
    {
        WaitForCargo();
        AssertIsAtThePier();
        var sign = Plane.ui.GetEntityTooltip<HydroplaneReadyTooltip>()!;
        Assert.Equal(Plane.PlaneData.award!.Select(slot => $"{slot.award.amount}"), sign.Object.AllBelow<Amount>().ToArray().Select(good => good.Text));
    }

    [Fact]
    public void ClicksAndLongPressesOpenTheCargo()
    {
        WaitForCargo();
        Plane.Tap();
        AssertCargoOpens();
        App.Await(ScreenController.Instance.CloseAllScreens());
        PressForASecond();
        AssertCargoOpens();
    }

    /// <summary>In the scenario of the first flight, the plane leaves without being sent. After a restart, no flight would bring it back.</summary>
    [Fact]
    public void PlaneIsAtItsPierAfterARestartDuringTheFirstFlight()
    {
        BuildPier();
        Scenario.Start(GameData.All<ScenarioData>().Single(scene => scene.assetName == "firstFlightLeaves")).Forget();
        App.Until(() => DistanceFromPier > 3, limit: 15);
        Game.RestartLater(Duration.Zero);
        AssertIsAtThePier();
    }

    /// <summary>Sends the plane, and returns to the game a minute after its flight.</summary>
    void WaitForCargo()
    {
        BuildPier();
        SendPlane(index: 0);
        Game.RestartLater(TimeLeft + Duration.Minutes(1));
        App.Advance(1);
    }

    static void AssertIsAtThePier() => Assert.InRange(DistanceFromPier, 0, .1f);

    /// <summary>Checks that the plane is visible and on its path, which ends less than 60 units from the pier.</summary>
    static void AssertIsInTheAir()
    {
        Assert.True(Plane.View!.Object.IsLive);
        Assert.InRange(DistanceFromPier, 5, 60);
    }

    void AssertCargoOpens() => App.Until(() => Top is ChestScreenHydro { active: true });

    void PressForASecond()
    {
        var world = WorldController.Instance!;
        world.CameraController.SetCameraPosition(Plane.Object.WorldPosition);
        App.Advance(1);
        // Presses the middle of the plane, not the water below it.
        App.Press(world.WorldToScreenPos(Plane.Object.WorldPosition + new Vector3(0, .5f, 0)));
        App.Advance(1);
        App.Release();
    }
}
