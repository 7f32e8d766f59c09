/*
 * Checks what becomes of characters and vehicles that are spawned into a scene and sent along a
 * path. Most tests start a movement without awaiting it, advance the app's clock part of the way,
 * disturb the movement, and then await its task. The result is true only for a mover that arrived,
 * so an interruption, a despawn or a removal must give false. The other tests cover path graphs,
 * views shared by vehicles of one kind, and the queue in front of a blocked road.
 */
namespace Corvane.Client.Tests;

public sealed class MovableTests : GameTests
{
    static readonly Vector3[] Path = [default, new(1, 0, 0), new(1, 0, 1)];

    static GameSceneMovables Movables => GameSceneMovables.Get()!;
    static MovableEntityData Car => TrafficData.Instance.cars[0];
    static CharacterData Ted => GlobalConfigs.Instance.characters.ted;

    [Fact]
    public void InterruptedMovementDoesntCountAsArrived()
    {
        var ted = App.Await(Movables.SpawnEntity<CharacterBehaviour>(Ted))!;
        // A path without points gives false, although nothing interrupts it.
        Assert.False(App.Await(ted.MovePath([])));
        Assert.True(App.Await(ted.MovePath(Path)));
        Assert.Equal(Path[^1], ted.Object.WorldPosition);

        var stopped = ted.MovePath(Path);
        // Ted must still be on his way after this second. Had he arrived already, the task would
        // give true and the interruption would come too late.
        App.Advance(1);
        ted.InterruptMove();
        Assert.False(App.Await(stopped));

        int told = 0;
        ted.OnMovableDestroy += _ => told++;
        stopped = ted.MovePath(Path);
        ted.Despawn();
        // The second call must not raise the event again, so the count stays at 1.
        ted.Despawn();
        Assert.False(App.Await(stopped));
        Assert.Equal(1, told);
        Assert.DoesNotContain(ted, Movables.GetEntities(Ted));
    }

    /// <summary>The paths come from a small graph instead of the town's streets. A path to a building ends at a node near it.</summary>
    [Fact]
    public void SceneCanHaveItsOwnPathGraph()
    {
        CityBuildingBehaviour[] houses = [.. GameScenePlayerCity.Get()!.GetSlots<CityBuildingBehaviour>().Take(3)];
        // A negative house index creates a node without a building nearby.
        PathNode CreateNode(float x, int house, params int[] connections) =>
            new() { position = new(x, 0, 0), nearbyEntity = house < 0 ? SceneId.None : houses[house].sceneId, connections = connections };
        // Three nodes in a row at x = 0, 1 and 2. House 0 is near the first and house 1 near the
        // last, while house 2 has no node, so no path leads there.
        var graph = Movables.Object.Add(
            new PathGraphBehaviour { graph = new() { nodes = [CreateNode(0, 0, 1), CreateNode(1, -1, 0, 2), CreateNode(2, 1, 1)] } });

        Assert.Equal([default, new(1, 0, 0), new(2, 0, 0)], App.Await(graph.GetPath(MovableMoveType.Pedestrian, houses[0], houses[1])));
        Assert.Equal(new(2, 0, 0), graph.GetPathPosition(MovableMoveType.Pedestrian, houses[1], out _));
        // The only node near house 1 is at x = 2, which the filter rejects.
        Assert.Null(graph.GetNode(houses[1], node => node.position.X < 2));
        Assert.Empty(App.Await(graph.GetPath(MovableMoveType.Pedestrian, houses[0], houses[2])));
    }

    [Fact]
    public void CarFadesOutAtTheEndOfItsPathAndCanReappear()
    {
        var car = App.Await(Movables.SpawnEntity(Car));
        var drive = car.MovePathFadeOut(Path);
        // Stops a tenth of a second before the end of the drive, when the car must still be
        // active.
        App.Advance(car.GetMoveDuration(Path) - .1f);
        Assert.True(car.Object.Active);
        Assert.True(App.Await(drive));
        Assert.False(car.Object.Active);
        App.Await(car.PlayFadeAnim(fadeOut: false).Ended);
        Assert.True(car.Object.Active);
    }

    [Fact]
    public void ScooterInAScenarioRemovesACarInItsWay()
    {
        var car = App.Await(Movables.SpawnEntity(Car));
        var drive = car.MovePath(Path);
        App.Advance(1);
        var scooter = new CutsceneVespaBehaviour();
        scooter.Init(GlobalConfigs.Instance.movables.vespa);
        Movables.Object.AddChild(scooter);
        App.Await(scooter.Spawn(Movables.Scene));
        // The scooter faces the same way as the car and stands one unit behind it, so the car is
        // directly in its way.
        scooter.Object.WorldRotation = car.Object.WorldRotation;
        scooter.Object.WorldPosition = car.Object.WorldPosition - car.Object.Forward;
        Assert.False(App.Await(drive));
        Assert.False(car.Object.Active);
    }

    [Fact]
    public void RegisteredViewAppliesToAllVehiclesOfOneKind()
    {
        var first = App.Await(Movables.SpawnEntity(Car));
        // The first car exists before the view is registered and the second one comes after it,
        // and both must show it.
        App.Await(Movables.RegisterEntityView(Car, new() { guid = "sortingTruck" }));
        var second = App.Await(Movables.SpawnEntity(Car));
        Assert.All([first, second], car => Assert.True(car.IsCurrentView("sortingTruck")));
        Movables.UnregisterEntityView(Car);
        Assert.False(App.Await(Movables.SpawnEntity(Car)).IsCurrentView("sortingTruck"));
    }

    /// <summary>Vehicles wait without a time limit until a blocked road is free again. When the queue is full, the next vehicle disappears.</summary>
    [Fact]
    public void TrafficJamHasAMaximumLength()
    {
        var closed = Movables.Object.AddChild(new TrafficObstacle { With = [new BoxCollider { Box = new(new(-1, 0, -.5f), new(1, 1, .5f)) }] });
        closed.Object.WorldPosition = new(0, 0, 50);
        var queue = new List<TrafficBehaviour>();
        // The loop runs once more than the maximum: with a maximum of 5, six cars start and the
        // sixth finds the queue full.
        for (int i = 0; i <= TrafficData.Instance.maxTrafficJamLenght; i++)
        {
            var car = App.Await(Movables.SpawnEntity<TrafficBehaviour>(Car))!;
            // Each car starts two units behind the previous one, so the list has the same order as
            // the queue. The drives aren't awaited, because the obstacle at z = 50 keeps them from
            // reaching z = 60.
            car.MovePath([new(0, 0, 30 - 2 * i), new(0, 0, 60)]).Forget();
            queue.Add(car);
        }
        App.Advance(60);
        Assert.All(queue.SkipLast(1), car => Assert.Equal((TrafficBehaviour.MoveState.Waiting, true), (car.state, car.IsForceJam)));
        // The index in the jam starts at 1 for the car in front.
        Assert.Equal(Enumerable.Range(1, queue.Count - 1), queue.SkipLast(1).Select(car => car.InJamIndex));
        Assert.Equal(TrafficBehaviour.MoveState.Stopped, queue[^1].state);

        closed.DestroyObject();
        App.Advance(1);
        Assert.Equal(TrafficBehaviour.MoveState.Moving, queue[0].state);
    }
}
