using Corvane.Town;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Controls the cars, bicycles and school buses in all unlocked districts.</summary>
/// <remarks>This part adds vehicles, and decides which ones must wait at crossroads. The others make room for vehicles, and drive cars and buses.</remarks>
public sealed partial class GameSceneTraffic : WorldComponent<GameSceneTraffic>
{
    public static readonly LayerMask ColliderMask = LayersUtils.TrafficColliderLayer;

    TrafficCrossroads[] _crossroads = [];
    GameScenePlayerCity? _city;
    GameSceneMovables? _movables;

    /// <summary>The number of districts that have their cars and school buses.</summary>
    int _districtsCount;

    /// <summary>The random number generator that chooses all vehicles and destinations. Tests replace it, so that each run is the same.</summary>
    internal static Random Chance { get; set; } = Random.Shared;

    public bool IsLoaded => _city.Alive() != null && _movables.Alive() != null;

    public override void WorldLoaded()
    {
        _city = GameScenePlayerCity.Get(Scene);
        _movables = GameSceneMovables.Get(Scene);
        if (!IsLoaded || CityBuilder.GetBuilder() is not { } streets)
            return;
        _crossroads = [.. streets.Nodes
            .Where(node => CityBuilderPathUtils.Support(node, MovableMoveType.Vehicle) && node.Polygon is CrossroadsCityPolygon { Crosswalk: false })
            .Select(node => new TrafficCrossroads(node.Position + streets.Object.WorldPosition, node.size))];
        Own(PlayerCity.Follow(OnCityChanged));
        Own(EventManager.Instance.AddHandler<CitySlotBehaviour.BuildComplete>(OnBuildComplete));
        foreach (var decoration in _city!.GetSlots<CityDecorationBehaviour>())
            if (decoration.IsBuilt)
                AddBicycle();
    }

    /// <summary>Decides whether a vehicle must wait at a crossroads, or where the scooter enters the street. Called in every frame for each vehicle.</summary>
    /// <param name="obstacle">What is directly ahead of the vehicle, or null.</param>
    /// <returns>The obstacle for which the vehicle must wait, which can be the given one. Null if it may drive on.</returns>
    internal ITrafficObstacle? RegulateCrossroads(TrafficBehaviour vehicle, ITrafficObstacle? obstacle)
    {
        // Vehicles on a crossroads go first: they ignore one that is ahead but waits at the crossroads.
        foreach (var crossroads in _crossroads)
            if (obstacle is TrafficBehaviour other && crossroads.HasPriority(vehicle, other))
                obstacle = null;
        var first = ReserveCrossroads(vehicle, isBlocked: obstacle != null);
        return obstacle ?? first ?? GameSceneDelivery.Get(Scene)?.GetDrivewayObstacle(vehicle);
    }

    /// <summary>Returns whether a vehicle is still part of the scene. When the scene closes, vehicles leave it before they are destroyed.</summary>
    static bool IsThere(MovableEntityBehaviour vehicle) => vehicle.Spawned && !vehicle.IsDestroyed;

    /// <summary>Reserves the crossroads that the vehicle has reached, unless an obstacle blocks it. Stops at the first one that isn't free.</summary>
    /// <returns>The vehicle that is on that crossroads, or null if all are free.</returns>
    TrafficBehaviour? ReserveCrossroads(TrafficBehaviour vehicle, bool isBlocked)
    {
        foreach (var crossroads in _crossroads)
            if (crossroads.Enter(vehicle, isBlocked) is { } first)
                return first;
        return null;
    }

    void OnBuildComplete(CitySlotBehaviour.BuildComplete built)
    {
        if (built.slot is CityDecorationBehaviour)
            AddBicycle();
        else if (built.slot is CityBuildingBehaviour { slotData.buildingType: CityBuildingType.School, clientLevel: 1 } school)
            AddBus(school).Forget();
    }

    void OnCityChanged() => ServeDistricts().Forget();

    /// <summary>Adds the vehicles of each district that has been unlocked since the last call.</summary>
    async Task ServeDistricts()
    {
        // The new number is stored before the vehicles have loaded. Otherwise, the town's next change would add them again.
        int before = _districtsCount;
        _districtsCount = PlayerCity.InstanceReadonly.lastDistrict + 1;
        var traffic = TrafficData.Instance;
        for (int district = before; district < _districtsCount && IsLoaded; district++)
        {
            if (GetBuildings(CityBuildingType.School, district).FirstOrDefault() is { isBuilt: true } school)
                await AddBus(school);
            for (int i = 0; i < traffic.carsPerDistrict; i++)
                await AddVehicle(traffic.cars);
        }
    }

    /// <summary>Creates a vehicle. It stays invisible until it has a position.</summary>
    async Task<MovableEntityBehaviour> Spawn(MovableEntityData data)
    {
        var vehicle = await _movables!.SpawnEntity(data);
        vehicle.Object.Active = false;
        return vehicle;
    }

    IEnumerable<CityBuildingBehaviour> GetBuildings(CityBuildingType type, int? district) =>
        _city!.GetSlots<CityBuildingBehaviour>().Where(building => building.District.Id == district && building.slotData.buildingType == type);
}
