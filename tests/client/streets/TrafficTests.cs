namespace Corvane.Client.Tests;

public sealed class TrafficTests : GameTests
{
    /// <summary>The longest time that a vehicle waits before it disappears, plus one frame, in seconds.</summary>
    const float LongestWait = 4.1f;

    /// <summary>The distance from the middle of a street to its edge, in world units.</summary>
    const float HalfStreet = .8f;

    /// <summary>All districts are unlocked, and the scooter delivers every minute. No vehicle may hit another one, leave the street or wait forever.</summary>
    /// <param name="seed">Determines the vehicles and their destinations. With 20002, two cars once collided on a crossroads.</param>
    [Theory]
    [InlineData(20002)]
    public void TrafficRunsForAnHourWithoutAccidentsOrJams(int seed)
    {
        LoadVehicles();
        GameSceneTraffic.Chance = new(seed);
        Game.RestartLater(Duration.Minutes(1), build: city =>
        {
            city.lastDistrict = 3;
            var school = GameData.All<CityBuildingInstanceData>().Single(lot => lot.name == "harbourSchool").sceneId;
            city.slots[school] = PlayerCitySlotCollection.CreateSlot(school, out _);
            ((PlayerCitySlotBuilding)city.slots[school]!).level = 1;
        });
        GameSceneTraffic.Get()!.AddBicycle();
        GameSceneTraffic.Get()!.AddBicycle();
        App.Advance(2);
        var streets = CityBuilder.GetBuilder()!;
        Driver[] drivers = [.. GameSceneTraffic.Get()!.Object.Parent!.AllBelow<RandomTrafficBehaviour>(inactive: true).ToArray()
            .Select(vehicle => new Driver(vehicle))];
        Assert.InRange(drivers.Length, 14, 20);
        Assert.Contains(drivers, driver => driver.Vehicle.data == TrafficData.Instance.bus);

        var scooter = new Driver(GameSceneDelivery.Get()!.Vespa!);
        float touching = 0;
        for (int minute = 0; minute < 60; minute++)
        {
            // The traffic stands still until the server has answered, which can take several frames.
            Engine.App.Clock.Scale = 0;
            Game.GoTo(GameTime.time + Duration.Minutes(1));
            Engine.App.Clock.Scale = 4;
            BringOrder(minute);
            for (double end = Engine.App.Clock.ScaledNow + 60; Engine.App.Clock.ScaledNow < end;)
            {
                App.Frames();
                foreach (var driver in drivers)
                    driver.Look(streets, drivers);
                if (drivers.Any(driver => driver.Touches(scooter)))
                    touching += Engine.App.Clock.Delta;
            }
            Assert.Equal(DeliveryState.Waiting, GameSceneDelivery.Get()!.DeliveryState);
        }
        // The game removes vehicles that are in the scooter's path. The scooter may still touch some of them for a moment.
        Assert.InRange(touching, 0, 12);
        Assert.All(drivers, driver => Assert.True(driver.Distance > 500, $"{driver.Vehicle.Object.Name} has driven only {driver.Distance} world units."));
    }

    /// <summary>A vehicle that has waited too long disappears, together with those directly behind it. Vehicles from other streets must continue.</summary>
    [Fact]
    public void VehicleAtACrossroadsContinuesWhenTheOtherOneGivesUp()
    {
        var middle = ClearCrossroads();
        var first = Drive(middle, Vector3.UnitX, 2, out _);
        App.Advance(.5f);
        var second = Drive(middle, Vector3.UnitZ, 3, out var drive);
        App.Until(() => second.waitingFor == first);
        first.StopMove().Forget();
        Assert.True(App.Await(drive));
    }

    /// <summary>A vehicle can appear in front of one that is already on a crossroads, or the scooter can turn there.</summary>
    [Fact]
    public void VehicleOnACrossroadsContinuesBeforeThoseThatWaitAtIt()
    {
        var middle = ClearCrossroads();
        var waiting = Drive(middle, Vector3.UnitZ, 2.5f, out _);
        var crossing = Drive(middle, Vector3.UnitX, 1.9f, out _);
        App.Until(() => Vector3.Distance(crossing.Object.WorldPosition, middle) < 1.05f);
        // The front of the second car is on the crossroads now. Another one appears between it and the centre.
        var inFront = Drive(middle, Vector3.UnitX, .05f, out _);
        App.Until(() => crossing.waitingFor == inFront && waiting.waitingFor == inFront);
        App.Until(() => waiting.state == TrafficBehaviour.MoveState.Moving);
        Assert.True(crossing.Object.WorldPosition.X > middle.X, "The waiting vehicle entered the crossroads while another one stood there.");
    }

    public override void Dispose()
    {
        GameSceneTraffic.Chance = Random.Shared;
        base.Dispose();
    }

    /// <summary>Loads the models of all vehicles and their riders. Otherwise, vehicles would appear later on a busy machine.</summary>
    void LoadVehicles()
    {
        var traffic = TrafficData.Instance;
        IEnumerable<string> names = ["citizen", .. traffic.cars.Concat(traffic.bicycles).Append(traffic.bus!).Select(vehicle => vehicle.view.guid)];
        foreach (string name in names)
            foreach (string model in Enumerable.Range(1, 9).Select(number => name + number).Where(Engine.App.Assets.Has).DefaultIfEmpty(name))
                App.Await(Engine.App.Assets.LoadAsync<Model>(model));
    }

    /// <summary>Removes all vehicles, and returns the centre of a crossroads.</summary>
    static Vector3 ClearCrossroads()
    {
        foreach (var vehicle in GameSceneTraffic.Get()!.Object.Parent!.AllBelow<RandomTrafficBehaviour>(inactive: true).ToArray())
            vehicle.DestroyObject();
        var streets = CityBuilder.GetBuilder()!;
        return streets.Nodes
            .First(node => node.Polygon is CrossroadsCityPolygon { Crosswalk: false } && CityBuilderPathUtils.Support(node, MovableMoveType.Vehicle))
            .Position + streets.Object.WorldPosition;
    }

    /// <summary>Drives a car over a crossroads.</summary>
    /// <param name="middle">The centre of the crossroads.</param>
    /// <param name="direction">The direction of the car.</param>
    /// <param name="before">The distance from the car's start to the centre, in world units.</param>
    /// <param name="drive">Completes when the car has arrived.</param>
    TrafficBehaviour Drive(Vector3 middle, Vector3 direction, float before, out Task<bool> drive)
    {
        var car = App.Await(GameSceneMovables.Get()!.SpawnEntity<TrafficBehaviour>(TrafficData.Instance.cars[0]))!;
        drive = car.MovePath([middle - direction * before, middle + direction * 4]);
        return car;
    }

    static void BringOrder(int number)
    {
        CityBuildingBehaviour[] houses = [.. GameScenePlayerCity.Get()!.GetSlots<CityBuildingBehaviour>()
            .Where(house => house.slotData.buildingType == CityBuildingType.House)];
        GameSceneDelivery.Get()!.DeliverTo(houses[number % houses.Length], Timestamp.Now + Duration.Seconds(50)).Forget();
    }

    sealed class Driver(TrafficBehaviour vehicle)
    {
        ITrafficObstacle? _waitingFor;
        float _waiting;
        Vector3 _before;

        public TrafficBehaviour Vehicle => vehicle;

        public float Distance { get; private set; }

        Vector3 Position => vehicle.Object.WorldPosition;

        /// <summary>The vehicle's centre on the ground. It can differ from the position: a bicycle with a box in front reaches farther forward.</summary>
        Vector3 Middle => Position + Vector3.Transform(vehicle.Bounds.Center with { Y = 0 }, vehicle.Object.WorldRotation);

        public void Look(CityBuilder streets, Driver[] others)
        {
            _waiting = vehicle.waitingFor == null || vehicle.waitingFor != _waitingFor ? 0 : _waiting + Engine.App.Clock.Delta;
            _waitingFor = vehicle.waitingFor;
            Assert.InRange(_waiting, 0, LongestWait);
            if (vehicle.state == TrafficBehaviour.MoveState.Moving)
                Distance += MathF.Min(Vector3.Distance(_before, Position), .2f);
            _before = Position;
            if (!vehicle.Object.Active)
                return;
            foreach (var other in others)
                if (other != this)
                    Assert.False(Touches(other), $"{vehicle.Object.Name} at {Position} runs into {other.Vehicle.Object.Name} at {other.Position}.");
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                foreach (int end in (ReadOnlySpan<int>)[-1, 1])
                {
                    var wheel = Position
                        + vehicle.Object.Right * (side * .45f * vehicle.Bounds.Size.X)
                        + vehicle.Object.Forward * (end * .32f * vehicle.Bounds.Size.Z);
                    Assert.True(DistanceTo(streets, wheel with { Y = 0 }) < HalfStreet, $"{vehicle.Object.Name} drives beside the street at {wheel}.");
                }
        }

        public bool Touches(Driver other) => vehicle.Object.Active && other.Vehicle.Object.Active && Overlap(other) > .05f;

        /// <summary>Returns how far two vehicles overlap, seen from above, in world units. 0 while the delivery scooter jumps over the other one.</summary>
        float Overlap(Driver other)
        {
            var offset = other.Middle - Middle;
            float depth = float.PositiveInfinity;
            if (offset.Length() < 2.5f && MathF.Abs(offset.Y) < .4f)
                foreach (var axis in (ReadOnlySpan<Vector3>)[
                    vehicle.Object.Forward, vehicle.Object.Right, other.Vehicle.Object.Forward, other.Vehicle.Object.Right])
                    depth = MathF.Min(depth, Reach(axis) + other.Reach(axis) - MathF.Abs(Vector3.Dot(axis, offset)));
            return float.IsFinite(depth) ? depth : 0;
        }

        float Reach(Vector3 axis) =>
            (MathF.Abs(Vector3.Dot(axis, vehicle.Object.Forward)) * vehicle.Bounds.Size.Z
                + MathF.Abs(Vector3.Dot(axis, vehicle.Object.Right)) * vehicle.Bounds.Size.X) / 2;

        static float DistanceTo(CityBuilder streets, Vector3 point)
        {
            float nearest = float.PositiveInfinity;
            foreach (var node in streets.Nodes)
                if (node.type == Node.NodeType.RoadConnectionNode)
                    nearest = MathF.Min(nearest, CurveExtensions.DistancePointToSegment(point, streets[node[0]]!.Position, streets[node[1]]!.Position));
            return nearest;
        }
    }
}
