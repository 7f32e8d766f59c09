namespace Corvane.Streets;

/// <summary>The path between the order board and the street. While the scooter is on it, vehicles on the street stop in front of it.</summary>
/// <param name="home">The position of the scooter at the order board.</param>
sealed class DeliveryDriveway(Vector3 home) : ITrafficObstacle
{
    /// <summary>Half the width of the driveway, in world units. Vehicles leave this space free, so that the scooter can turn there.</summary>
    const float HalfWidth = .5f;

    /// <summary>The space that the scooter needs on the street: one lane, as far as the driveway is wide. The street runs along the x axis there.</summary>
    static readonly Vector3 NeededSpace = new(2 * HalfWidth, 1, .6f);

    /// <summary>The point where the driveway meets the street. Set before each trip, because it is on the lane on which the scooter leaves.</summary>
    public Vector3 Exit { get; set; }

    // The driveway is the beginning of a traffic jam. Vehicles that wait there for too long disappear, as they do behind other vehicles.
    public int InJamIndex => 0;
    public bool IsForceJam => false;

    /// <summary>Whether no vehicle is on the street in front of the driveway.</summary>
    public bool IsFree => !GameSceneTraffic.IsOccupied(Exit, NeededSpace, Quaternion.Identity);

    /// <summary>Returns whether a vehicle must wait for the scooter on the driveway. Only call this during a trip: a parked scooter counts, too.</summary>
    public bool Blocks(TrafficBehaviour vehicle, VespaBehaviour scooter)
    {
        const float StopDistance = .5f;
        bool isOnDriveway = Vector3.Distance(scooter.Object.WorldPosition, home) <= Vector3.Distance(Exit, home);
        var toExit = Exit - vehicle.Object.WorldPosition;
        bool isComing = Vector3.Dot(vehicle.Object.Forward, toExit) > 0;
        // Negative if the vehicle is already in front of the driveway. Then it drives on, to make room.
        float distance = toExit.Length() - vehicle.Bounds.Size.Z / 2 - HalfWidth;
        return isOnDriveway && isComing && distance is > 0 and < StopDistance;
    }
}
