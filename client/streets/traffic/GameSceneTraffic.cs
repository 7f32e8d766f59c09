using Corvane.Town;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Controls the cars, bicycles and school buses in all unlocked districts.</summary>
/// <remarks>This part adds vehicles when the town grows. The others drive them, make room for them, and decide which ones must wait at crossroads.</remarks>
public sealed partial class GameSceneTraffic : WorldComponent<GameSceneTraffic>
{
    public static readonly LayerMask ColliderMask = LayersUtils.TrafficColliderLayer;

    GameScenePlayerCity? _city;
    GameSceneMovables? _movables;

    /// <summary>The number of districts that have their cars and school buses, including those whose vehicles are still loading.</summary>
    int _districtsCount;

    /// <summary>The random number generator that chooses all vehicles and destinations. Tests replace it, so that each run is the same.</summary>
    internal static Random Chance { get; set; } = Random.Shared;

    /// <summary>Whether vehicles can be added. False before the scene has loaded, and when it closes.</summary>
    public bool IsLoaded => _city.Alive() != null && _movables.Alive() != null;

    public override void WorldLoaded()
    {
        _city = GameScenePlayerCity.Get(Scene);
        _movables = GameSceneMovables.Get(Scene);
        if (!IsLoaded || CityBuilder.GetBuilder() is not { } streets)
            return;
        _crossroads = FindCrossroads(streets);
        // This also calls OnCityChanged at once, which adds the vehicles of all districts that are already unlocked.
        Own(PlayerCity.Follow(OnCityChanged));
        Own(EventManager.Instance.AddHandler<CitySlotBehaviour.BuildComplete>(OnBuildComplete));
        foreach (var decoration in _city!.GetSlots<CityDecorationBehaviour>())
            if (decoration.IsBuilt)
                AddBicycle();
    }

    static bool IsThere(MovableEntityBehaviour vehicle) => vehicle.Spawned && !vehicle.IsDestroyed;

    void OnCityChanged() => ServeNewDistricts().Forget();

    void OnBuildComplete(CitySlotBehaviour.BuildComplete built)
    {
        if (built.slot is CityDecorationBehaviour)
            AddBicycle();
        // Schools at a higher level were only upgraded, and already have their bus.
        else if (built.slot is CityBuildingBehaviour { slotData.buildingType: CityBuildingType.School, clientLevel: 1 } school)
            AddBus(school).Forget();
    }

    /// <summary>Adds the cars and school buses of all districts that have been unlocked since the last call.</summary>
    async Task ServeNewDistricts()
    {
        int firstNew = _districtsCount;
        // Stored before the vehicles have loaded. Otherwise, the town's next change would add them again.
        _districtsCount = PlayerCity.InstanceReadonly.lastDistrict + 1;
        var traffic = TrafficData.Instance;
        for (int district = firstNew; district < _districtsCount && IsLoaded; district++)
        {
            var school = _city!.GetBuildings(CityBuildingType.School, district).FirstOrDefault();
            if (school is { isBuilt: true })
                await AddBus(school);
            for (int i = 0; i < traffic.carsPerDistrict; i++)
                await AddCar(traffic.cars);
        }
    }

    /// <summary>Creates a vehicle and lets it drive. It stays invisible until it has a position.</summary>
    async Task AddVehicle(MovableEntityData data, Func<MovableEntityBehaviour, Task> drive)
    {
        var vehicle = await _movables!.SpawnEntity(data);
        vehicle.Object.Active = false;
        drive(vehicle).Forget();
    }
}
