namespace Corvane.Streets;

/// <summary>The place where the scooter enters the street from the order board. While the scooter passes, it is an obstacle for other vehicles.</summary>
/// <param name="home">The position of the scooter at the order board.</param>
sealed class DeliveryDriveway(Vector3 home) : ITrafficObstacle
{
    /// <summary>Half the width of the driveway, in world units.</summary>
    const float HalfWidth = .5f;

    /// <summary>The distance from the driveway in which vehicles stop, in world units.</summary>
    const float StopDistance = .5f;

    readonly Collider?[] _found = new Collider?[1];

    /// <summary>The point where the scooter's current path reaches the street.</summary>
    public Vector3 Street { get; set; }

    public int InJamIndex => 0;

    public bool IsForceJam => false;

    /// <summary>Whether no vehicle is on the street in front of the driveway.</summary>
    public bool IsFree => App.Picking.Overlap(Street, new(2 * HalfWidth, 1, .6f), Quaternion.Identity, _found, GameSceneTraffic.ColliderMask) == 0;

    /// <summary>Returns whether a vehicle must wait because the scooter is entering or leaving the street directly in front of it.</summary>
    public bool Stops(TrafficBehaviour vehicle, VespaBehaviour scooter)
    {
        // Further away from home than the point on the street, the scooter has left the driveway.
        bool isOnStreet = Vector3.Distance(scooter.Object.WorldPosition, home) > Vector3.Distance(Street, home);
        if (isOnStreet)
            return false;
        var offset = Street - vehicle.Object.WorldPosition;
        float distance = offset.Length() - vehicle.Bounds.Size.Z / 2 - HalfWidth;
        return distance is > 0 and < StopDistance && Vector3.Dot(vehicle.Object.Forward, offset) > 0;
    }
}
