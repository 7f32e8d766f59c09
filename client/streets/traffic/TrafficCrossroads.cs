namespace Corvane.Streets;

/// <summary>Lets vehicles onto a crossroads one at a time, so that they can turn in any direction without touching each other.</summary>
sealed class TrafficCrossroads(Vector3 middle, float radius)
{
    /// <summary>The distance that waiting vehicles keep from the crossroads, in world units. Buses need this space when they turn.</summary>
    const float Distance = .5f;

    /// <summary>The vehicles that have reserved the crossroads. The last one goes first, because it appeared in front of the others.</summary>
    readonly List<TrafficBehaviour> _crossing = [];

    /// <summary>If the crossroads is free, reserves it until the vehicle has left. A vehicle that something else blocks reserves nothing.</summary>
    /// <returns>The vehicle for which this one must wait, or null if it may continue.</returns>
    public TrafficBehaviour? Enter(TrafficBehaviour vehicle, bool blocked)
    {
        while (_crossing is [.., var last] && HasLeft(last))
            _crossing.RemoveAt(_crossing.Count - 1);
        var first = _crossing.LastOrDefault();
        if (vehicle == first || !IsNear(vehicle) || !IsComing(vehicle))
            return null;
        if (first != null && !IsBehind(first, vehicle))
            return first;
        if (!blocked)
            _crossing.Add(vehicle);
        return null;
    }

    /// <summary>Returns whether the first vehicle is on the crossroads while the second one waits to enter it. The first can then ignore the second.</summary>
    public bool HasPriority(TrafficBehaviour vehicle, TrafficBehaviour other) =>
        vehicle == _crossing.LastOrDefault() && IsNear(other) && IsComing(other) && !IsBehind(vehicle, other);

    bool HasLeft(TrafficBehaviour vehicle) =>
        vehicle.IsDestroyed || !vehicle.Object.Active || !IsNear(vehicle, IsComing(vehicle) ? Distance : 0);

    /// <summary>Returns whether the first vehicle follows the second one towards the crossroads.</summary>
    bool IsBehind(TrafficBehaviour vehicle, TrafficBehaviour before) => IsComing(vehicle)
        && Vector3.Dot(vehicle.Object.Forward, before.Object.Forward) > .9f
        && Vector3.Dot(vehicle.Object.Forward, before.Object.WorldPosition - vehicle.Object.WorldPosition) > 0;

    bool IsComing(TrafficBehaviour vehicle) => Vector3.Dot(vehicle.Object.Forward, middle - vehicle.Object.WorldPosition) > 0;

    /// <summary>Returns whether any part of a vehicle is on the crossroads, or at most some world units away from it.</summary>
    bool IsNear(TrafficBehaviour vehicle, float before = Distance) =>
        (vehicle.Object.WorldPosition - middle).Length() < radius + vehicle.Bounds.Size.Z / 2 + before;
}
