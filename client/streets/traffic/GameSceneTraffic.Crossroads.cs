namespace Corvane.Streets;

// Decides which vehicles must wait at crossroads, or where the delivery scooter enters the street.
public sealed partial class GameSceneTraffic
{
    /// <summary>All crossroads for vehicles. <see cref="WorldLoaded"/> finds them.</summary>
    TrafficCrossroads[] _crossroads = [];

    /// <summary>Decides whether a vehicle must wait at a crossroads, or where the scooter enters the street. Called in every frame for each vehicle.</summary>
    /// <param name="obstacle">What is directly ahead of the vehicle, or null.</param>
    /// <returns>The obstacle for which the vehicle must wait, which can be the given one. Null if it may drive on.</returns>
    internal ITrafficObstacle? RegulateCrossroads(TrafficBehaviour vehicle, ITrafficObstacle? obstacle)
    {
        // Vehicles on a crossroads go first: they ignore one that is ahead but waits at the crossroads.
        foreach (var crossroads in _crossroads)
            if (obstacle is TrafficBehaviour other && crossroads.HasPriority(vehicle, other))
                obstacle = null;
        // Reserves the crossroads that the vehicle has reached, up to the first one that isn't free.
        TrafficBehaviour? occupant = null;
        for (int i = 0; i < _crossroads.Length && occupant == null; i++)
            occupant = _crossroads[i].Enter(vehicle, blocked: obstacle != null);
        return obstacle ?? occupant ?? GameSceneDelivery.Get(Scene)?.GetDrivewayObstacle(vehicle);
    }

    /// <summary>Returns all crossroads for vehicles. Leaves out crosswalks, where vehicles only drive on forwards.</summary>
    static TrafficCrossroads[] FindCrossroads(CityBuilder streets) =>
        [.. streets.Nodes
            .Where(node => CityBuilderPathUtils.Support(node, MovableMoveType.Vehicle) && node.Polygon is CrossroadsCityPolygon { Crosswalk: false })
            .Select(node => new TrafficCrossroads(node.Position + streets.Object.WorldPosition, node.size))];
}
