using Corvane.Town;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Controls the cars, bicycles and school buses in all unlocked districts.</summary>
/// <remarks>This part determines how many vehicles there are, and regulates crossroads. The others make room for vehicles, and drive cars and buses.</remarks>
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

    /// <summary>Applies the rules at crossroads. Vehicles wait in front of a crossroads until it is free, and those that are on it go first.</summary>
    /// <returns>The obstacle for which the vehicle must wait, or null. It can be the given one, which is directly ahead.</returns>
    internal ITrafficObstacle? RegulateCrossroads(TrafficBehaviour vehicle, ITrafficObstacle? obstacle)
    {
        // First, ignores a vehicle ahead that must let this one go first.
        foreach (var crossroads in _crossroads)
            if (obstacle is TrafficBehaviour other && crossroads.HasPriority(vehicle, other))
                obstacle = null;
        foreach (var crossroads in _crossroads)
        {
            // This also reserves the crossroads for the vehicle if it is free. A vehicle that must wait can't reserve any others.
            var first = crossroads.Enter(vehicle, blocked: obstacle != null);
            if (first != null)
                return obstacle ?? first;
        }
        return obstacle ?? GameSceneDelivery.Get(Scene)?.GetDrivewayObstacle(vehicle);
    }

    /// <summary>Returns whether a vehicle is still part of the scene. When the scene closes, vehicles leave it before they are destroyed.</summary>
    static bool IsThere(MovableEntityBehaviour vehicle) => vehicle.Spawned && !vehicle.IsDestroyed;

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
