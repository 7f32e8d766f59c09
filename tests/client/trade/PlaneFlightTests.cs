using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests the planes in the town, which take off from the pier and land there again.</summary>
public sealed class PlaneFlightTests : PierGameTests
{
    /// <summary>The first plane as an object of the world. The object stays at the pier, and only its view flies.</summary>
    static HydroplanePlaneView Plane => Pier.Object.GetBelow<HydroplanePlaneView>()!;

    /// <summary>The distance between the visible plane and its position at the pier, in world units.</summary>
    static float DistanceFromPier => Vector3.Distance(Plane.Object.WorldPosition, Plane.View!.Object.WorldPosition);

    [Fact]
    public void PlanesKeepFlyingWhileTheGameIsClosed()
    {
        BuildPier();
        SendPlane(index: 0);
        App.Advance(10);
        Assert.InRange(DistanceFromPier, 5, 60);

        // The player comes back ten seconds before the plane lands.
        Game.RestartLater(Plane.PlaneData.finishTime.TimeLeft - Duration.Seconds(10));
        App.Advance(1);
        Assert.True(Plane.View!.Object.IsLive);
        Assert.InRange(DistanceFromPier, 3, 60);
        App.Advance(12);
        AssertIsAtThePier();

        Game.RestartLater(Duration.Minutes(1));
        App.Advance(1);
        AssertIsAtThePier();
        AssertSignShowsTheCargo();
        Plane.Tap();
        App.Until(() => Top is ChestScreenHydro { active: true });

        // A long press works like a click.
        App.Await(ScreenController.Instance.CloseAllScreens());
        PressForASecond();
        App.Until(() => Top is ChestScreenHydro { active: true });
    }

    [Fact]
    public void PlaneIsAtItsPierAfterARestartDuringTheFirstFlight()
    {
        BuildPier();
        Scenario.Start(GameData.All<ScenarioData>().Single(scene => scene.assetName == "firstFlightLeaves")).Forget();
        App.Until(() => DistanceFromPier > 3, 15);
        Game.RestartLater(Duration.Zero);
        AssertIsAtThePier();
    }

    static void AssertIsAtThePier() => Assert.InRange(DistanceFromPier, 0, .1f);

    static void AssertSignShowsTheCargo()
    {
        var sign = Plane.ui.GetEntityTooltip<HydroplaneReadyTooltip>()!;
        Assert.Equal(Plane.PlaneData.award!.Select(slot => $"{slot.award.amount}"), sign.Object.AllBelow<Amount>().ToArray().Select(good => good.Text));
    }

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
