namespace Corvane.Client.Tests;

/// <summary>Tests which vehicle waits if several reach a crossroads.</summary>
public sealed class CrossroadsTests : GameTests
{
    /// <summary>The distance between the centres of a car and of a crossroads at which the front of the car is on the crossroads, in world units.</summary>
    const float Entered = 1.05f;

    /// <summary>A vehicle that has waited too long disappears, together with those directly behind it. Vehicles from other streets must continue.</summary>
    [Fact]
    public void VehicleAtACrossroadsContinuesWhenTheOtherOneGivesUp()
    {
        var centre = ClearCrossroads();
        // The second car starts later and farther away, so it arrives while the first one is crossing.
        var first = Drive(centre, Vector3.UnitX, distance: 2, out _);
        App.Advance(.5f);
        var second = Drive(centre, Vector3.UnitZ, distance: 3, out var drive);
        App.Until(() => second.waitingFor == first);
        // The first car disappears, as after a long wait.
        first.StopMove().Forget();
        Assert.True(App.Await(drive));
    }

    /// <summary>
    /// A car on the crossroads must wait because another one has appeared in front of it. When that one has gone, the car must leave the crossroads before
    /// others enter it. Otherwise, they would block each other.
    /// </summary>
    [Fact]
    public void VehicleOnACrossroadsContinuesBeforeThoseThatWaitAtIt()
    {
        var centre = ClearCrossroads();
        // The crossing car starts nearer to the crossroads, so it arrives first.
        var waiting = Drive(centre, Vector3.UnitZ, distance: 2.5f, out _);
        var crossing = Drive(centre, Vector3.UnitX, distance: 1.9f, out _);
        App.Until(() => Vector3.Distance(crossing.Object.WorldPosition, centre) < Entered);
        // A third car appears in the middle of the crossroads, so the other two wait for it.
        var inFront = Drive(centre, Vector3.UnitX, distance: .05f, out _);
        App.Until(() => crossing.waitingFor == inFront && waiting.waitingFor == inFront);
        // The waiting car may only start when the crossing one has passed the centre.
        App.Until(() => waiting.state == TrafficBehaviour.MoveState.Moving);
        Assert.True(crossing.Object.WorldPosition.X > centre.X, "The waiting vehicle entered the crossroads while another one stood there.");
    }

    /// <summary>Removes all vehicles, and returns the centre of a crossroads.</summary>
    static Vector3 ClearCrossroads()
    {
        foreach (var vehicle in GameSceneTraffic.Get()!.Object.Parent!.AllBelow<RandomTrafficBehaviour>(inactive: true).ToArray())
            vehicle.DestroyObject();
        var streets = CityBuilder.GetBuilder()!;
        var crossroads = streets.Nodes.First(node =>
            node.Polygon is CrossroadsCityPolygon { Crosswalk: false } && CityBuilderPathUtils.Support(node, MovableMoveType.Vehicle));
        return crossroads.Position + streets.Object.WorldPosition;
    }

    /// <summary>Drives a car over a crossroads.</summary>
    /// <param name="centre">The centre of the crossroads.</param>
    /// <param name="direction">The direction of the car.</param>
    /// <param name="distance">The distance from the car's start to the centre, in world units.</param>
    /// <param name="drive">Completes when the car has arrived.</param>
    TrafficBehaviour Drive(Vector3 centre, Vector3 direction, float distance, out Task<bool> drive)
    {
        var car = App.Await(GameSceneMovables.Get()!.SpawnEntity<TrafficBehaviour>(TrafficData.Instance.cars[0]))!;
        drive = car.MovePath([centre - direction * distance, centre + direction * 4]);
        return car;
    }
}
