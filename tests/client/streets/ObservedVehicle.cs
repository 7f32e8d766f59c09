namespace Corvane.Client.Tests;

/// <summary>Measures how a vehicle drives, and checks that it causes neither accidents nor jams.</summary>
sealed class ObservedVehicle(TrafficBehaviour vehicle)
{
    /// <summary>The longest time that a vehicle waits before it disappears, plus one frame, in seconds.</summary>
    const float LongestWait = 4.1f;

    /// <summary>The distance from the middle of a street to its edge, in world units.</summary>
    const float HalfStreet = .8f;

    /// <summary>The distance that a vehicle can drive in one frame, in world units. A vehicle that appears elsewhere moves further.</summary>
    const float LongestStep = .2f;

    /// <summary>The overlap from which on two vehicles count as touching each other, in world units.</summary>
    const float Touching = .05f;

    /// <summary>The difference in height at which one vehicle is above the other, in world units. The delivery scooter can jump over cars.</summary>
    const float JumpHeight = .4f;

    ITrafficObstacle? _waitingFor;
    float _waiting;
    Vector3 _before;

    public TrafficBehaviour Behaviour => vehicle;

    /// <summary>The distance that the vehicle has driven so far, in world units.</summary>
    public float Distance { get; private set; }

    Vector3 Position => vehicle.Object.WorldPosition;

    /// <summary>The vehicle's centre on the ground. It can differ from the position: a bicycle with a box in front reaches farther forward.</summary>
    Vector3 Middle => Position + Vector3.Transform(vehicle.Bounds.Center with { Y = 0 }, vehicle.Object.WorldRotation);

    /// <summary>Measures what the vehicle has done since the previous frame. Call this once in each frame.</summary>
    public void Update()
    {
        bool stillWaits = vehicle.waitingFor != null && vehicle.waitingFor == _waitingFor;
        _waiting = stillWaits ? _waiting + App.Clock.Delta : 0;
        _waitingFor = vehicle.waitingFor;
        if (vehicle.state == TrafficBehaviour.MoveState.Moving)
            Distance += MathF.Min(Vector3.Distance(_before, Position), LongestStep);
        _before = Position;
    }

    public void AssertIsntStuck() => Assert.InRange(_waiting, 0, LongestWait);

    public void AssertHitsNone(IEnumerable<ObservedVehicle> vehicles)
    {
        foreach (var other in vehicles)
            if (other != this)
                Assert.False(Touches(other), $"{vehicle.Object.Name} at {Position} runs into {other.Behaviour.Object.Name} at {other.Position}.");
    }

    /// <summary>Checks the positions of all four wheels, unless the vehicle is hidden.</summary>
    public void AssertIsOnTheStreet(CityBuilder streets)
    {
        if (!vehicle.Object.Active)
            return;
        // The distances of the wheels from the centre, as parts of the vehicle's size.
        const float Sideways = .45f, Lengthways = .32f;
        var right = vehicle.Object.Right * Sideways * vehicle.Bounds.Size.X;
        var forward = vehicle.Object.Forward * Lengthways * vehicle.Bounds.Size.Z;
        ReadOnlySpan<Vector3> wheels = [Position - right - forward, Position - right + forward, Position + right - forward, Position + right + forward];
        foreach (var wheel in wheels)
            Assert.True(GetDistance(streets, wheel with { Y = 0 }) < HalfStreet, $"{vehicle.Object.Name} drives beside the street at {wheel}.");
    }

    public bool Touches(ObservedVehicle other) => vehicle.Object.Active && other.Behaviour.Object.Active && GetOverlap(other) > Touching;

    /// <summary>Returns how far two vehicles overlap, seen from above, in world units. 0 while the delivery scooter jumps over the other one.</summary>
    /// <remarks>Two rectangles are separate if there is a gap between them in the direction of any of their sides.</remarks>
    float GetOverlap(ObservedVehicle other)
    {
        // Vehicles at this distance can't touch each other. Most pairs are further apart, so this saves time.
        const float Far = 2.5f;
        var offset = other.Middle - Middle;
        if (offset.Length() >= Far || MathF.Abs(offset.Y) >= JumpHeight)
            return 0;
        float overlap = float.PositiveInfinity;
        foreach (var side in (ReadOnlySpan<Vector3>)[
            vehicle.Object.Forward, vehicle.Object.Right, other.Behaviour.Object.Forward, other.Behaviour.Object.Right])
            overlap = MathF.Min(overlap, GetReach(side) + other.GetReach(side) - MathF.Abs(Vector3.Dot(side, offset)));
        return overlap;
    }

    /// <summary>Returns how far the vehicle reaches from its centre in this direction, in world units.</summary>
    float GetReach(Vector3 direction)
    {
        float along = MathF.Abs(Vector3.Dot(direction, vehicle.Object.Forward)), across = MathF.Abs(Vector3.Dot(direction, vehicle.Object.Right));
        return (along * vehicle.Bounds.Size.Z + across * vehicle.Bounds.Size.X) / 2;
    }

    /// <summary>Returns the distance from a point to the middle of the nearest street, in world units.</summary>
    static float GetDistance(CityBuilder streets, Vector3 point)
    {
        float nearest = float.PositiveInfinity;
        foreach (var node in streets.Nodes)
            if (node.type == Node.NodeType.RoadConnectionNode)
                nearest = MathF.Min(nearest, CurveExtensions.DistancePointToSegment(point, streets[node[0]]!.Position, streets[node[1]]!.Position));
        return nearest;
    }
}
