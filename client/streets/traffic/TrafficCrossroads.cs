namespace Corvane.Streets;

/// <summary>Lets vehicles onto a crossroads one at a time, so that they can turn in any direction without touching each other.</summary>
sealed class TrafficCrossroads(Vector3 middle, float radius)
{
    /// <summary>The distance that waiting vehicles keep from the crossroads, in world units. Buses need this space when they turn.</summary>
    const float StopDistance = .5f;

    /// <summary>The cosine of the largest angle between two vehicles that drive in the same direction.</summary>
    const float SameDirection = .9f;

    /// <summary>The vehicles that have reserved the crossroads. The last one crosses first, because it appeared in front of the others.</summary>
    readonly Stack<TrafficBehaviour> _reservations = [];

    /// <summary>The vehicle whose turn it is to cross, or null if the crossroads is free.</summary>
    TrafficBehaviour? Current => _reservations.TryPeek(out var last) ? last : null;

    /// <summary>If the crossroads is free, reserves it until the vehicle has left. A vehicle that something else blocks reserves nothing.</summary>
    /// <returns>The vehicle for which this one must wait, or null if it may continue.</returns>
    public TrafficBehaviour? Enter(TrafficBehaviour vehicle, bool blocked)
    {
        while (Current is { } last && HasLeft(last))
            _reservations.Pop();
        var current = Current;
        if (vehicle == current || !IsArriving(vehicle))
            return null;
        if (current != null && !IsBehind(current, vehicle))
            return current;
        if (!blocked)
            _reservations.Push(vehicle);
        return null;
    }

    /// <summary>Returns whether the first vehicle is on the crossroads while the second one waits to enter it. The first can then ignore the second.</summary>
    public bool HasPriority(TrafficBehaviour vehicle, TrafficBehaviour other) => vehicle == Current && IsArriving(other) && !IsBehind(vehicle, other);

    bool IsArriving(TrafficBehaviour vehicle) => IsNear(vehicle, StopDistance) && IsAhead(vehicle, middle);

    bool HasLeft(TrafficBehaviour vehicle) => vehicle.IsDestroyed || !vehicle.Object.Active || !IsNear(vehicle, IsAhead(vehicle, middle) ? StopDistance : 0);

    /// <summary>Returns whether the first vehicle follows the second one towards the centre of the crossroads.</summary>
    bool IsBehind(TrafficBehaviour vehicle, TrafficBehaviour other) => IsAhead(vehicle, middle)
        && IsAhead(vehicle, other.Object.WorldPosition)
        && Vector3.Dot(vehicle.Object.Forward, other.Object.Forward) > SameDirection;

    /// <summary>Returns whether any part of a vehicle is on the crossroads, or at most this distance in world units away from it.</summary>
    bool IsNear(TrafficBehaviour vehicle, float distance) =>
        (vehicle.Object.WorldPosition - middle).Length() < radius + vehicle.Bounds.Size.Z / 2 + distance;

    static bool IsAhead(TrafficBehaviour vehicle, Vector3 position) => Vector3.Dot(vehicle.Object.Forward, position - vehicle.Object.WorldPosition) > 0;
}
