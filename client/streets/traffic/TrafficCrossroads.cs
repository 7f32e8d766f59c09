namespace Corvane.Streets;

/// <summary>Lets vehicles onto a crossroads one after another: the way that each of them takes is free, even if it turns back.</summary>
sealed class TrafficCrossroads(Vector3 middle, float radius)
{
    /// <summary>From the crossroads to those who wait before it: a bus swings out.</summary>
    const float Distance = .5f;

    TrafficBehaviour? _crossing;

    /// <summary>Lets the vehicle on when it comes to the crossroads and there is room.</summary>
    /// <param name="vehicle">Who comes.</param>
    /// <param name="blocked">It can't drive on anyway, so it leaves the crossroads to others.</param>
    /// <returns>For whom it has to wait; none when it may drive on.</returns>
    public TrafficBehaviour? Enter(TrafficBehaviour vehicle, bool blocked)
    {
        if (vehicle == _crossing)
        {
            if (!IsNear(vehicle, IsComing(vehicle) ? Distance : 0))
                _crossing = null;
            return null;
        }
        if (!IsNear(vehicle) || !IsComing(vehicle))
            return null;
        if (_crossing is { IsDestroyed: false, Object.Active: true } other && IsNear(other) && !IsBehind(other, vehicle))
            return other;
        if (!blocked)
            _crossing = vehicle;
        return null;
    }

    /// <summary>Who is on the crossroads needn't mind those who wait before it.</summary>
    public bool HasPriority(TrafficBehaviour vehicle, TrafficBehaviour other) => vehicle == _crossing && IsNear(other) && IsComing(other) && !IsBehind(vehicle, other);

    /// <summary>Both come on the same road. The one before may have left a house only now, and can't be passed.</summary>
    bool IsBehind(TrafficBehaviour vehicle, TrafficBehaviour before) => IsComing(vehicle)
        && Vector3.Dot(vehicle.Object.Forward, before.Object.Forward) > .9f
        && Vector3.Dot(vehicle.Object.Forward, before.Object.WorldPosition - vehicle.Object.WorldPosition) > 0;

    bool IsComing(TrafficBehaviour vehicle) => Vector3.Dot(vehicle.Object.Forward, middle - vehicle.Object.WorldPosition) > 0;

    /// <summary>Some part of it, or the road right before it, belongs to the crossroads.</summary>
    bool IsNear(TrafficBehaviour vehicle, float before = Distance) =>
        (vehicle.Object.WorldPosition - middle).Length() < radius + vehicle.Bounds.Size.Z / 2 + before;
}
