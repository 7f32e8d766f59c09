using Corvane.Modules;
using Corvane.Story;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Controls the cars, bicycles and school buses in all unlocked districts.</summary>
/// <remarks>This part determines how many vehicles there are, finds room for them, and regulates the crossroads. Two others drive cars and buses.</remarks>
public sealed partial class GameSceneTraffic : WorldComponent<GameSceneTraffic>
{
    public static readonly LayerMask ColliderMask = LayersUtils.TrafficColliderLayer;

    /// <summary>The buffer of <see cref="FindOthers"/>. It is shared, because the search runs in every frame.</summary>
    readonly Collider?[] _inTheWay = new Collider?[4];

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
        base.WorldLoaded();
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

    /// <summary>Removes all vehicles from the place where another one is about to appear.</summary>
    internal void ClearPosition(TrafficBehaviour vehicle, Vector3 position, Vector3 direction)
    {
        // In world units. Vehicles that are so near would reach the place before the other one is visible.
        const float Around = .5f;
        // Copied, because StopMove may search again.
        foreach (var collider in FindOthers(vehicle, position, Rotation.Look(direction), Around).ToArray())
            if (collider!.Object.GetAbove<TrafficBehaviour>() is { } other && other != vehicle)
                other.StopMove().Forget();
    }

    /// <summary>Removes all vehicles from the first part of a path. The task completes when they have disappeared.</summary>
    public Task ClearPath(IReadOnlyList<Vector3> path, float length) => Task.WhenAll(
        _movables!.Object.AllBelow<TrafficBehaviour>()
            .ToArray()
            .Where(vehicle => IsOn(path, length, vehicle.Object.WorldPosition))
            .Select(vehicle => vehicle.StopMove()));

    /// <summary>Returns whether a position is on the first part of a path.</summary>
    static bool IsOn(IReadOnlyList<Vector3> path, float length, Vector3 position)
    {
        const float HalfLane = .4f;
        for (int i = 1; i < path.Count && length > 0; i++)
        {
            var step = path[i] - path[i - 1];
            float size = step.Length();
            if (size == 0)
                continue;
            float along = Math.Clamp(Vector3.Dot(position - path[i - 1], step / size), 0, MathF.Min(size, length));
            if (Vector3.Distance(position, path[i - 1] + step * (along / size)) < HalfLane)
                return true;
            length -= size;
        }
        return false;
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

    /// <summary>Waits until there is enough space for a vehicle, and puts it there. Returns false if the vehicle was removed in the meantime.</summary>
    async Task<bool> WaitForRoom(MovableEntityBehaviour vehicle, Vector3 position, Vector3 direction)
    {
        while (IsThere(vehicle))
        {
            if (!Scenario.IsLetterboxActive && TryPlace(vehicle, position, direction))
                return true;
            await 0f;
        }
        return false;
    }

    /// <summary>Moves a vehicle to a position if there is enough space. The vehicle must be hidden; otherwise, it would be in its own way.</summary>
    bool TryPlace(MovableEntityBehaviour vehicle, Vector3 position, Vector3 direction)
    {
        var rotation = Rotation.Look(direction);
        if (!FindOthers(vehicle, position, rotation).IsEmpty)
            return false;
        vehicle.Object.WorldPosition = position;
        vehicle.Object.WorldRotation = rotation;
        return true;
    }

    /// <summary>Returns the colliders of vehicles and roadblocks where a vehicle needs space. They are only valid until the next call.</summary>
    /// <remarks>Also looks some world units <paramref name="around"/> the vehicle. Unless the vehicle is hidden, it can find itself.</remarks>
    ReadOnlySpan<Collider?> FindOthers(MovableEntityBehaviour vehicle, Vector3 position, Quaternion rotation, float around = 0)
    {
        var middle = position + Vector3.Transform(vehicle.Bounds.Center, rotation);
        var size = vehicle.Bounds.Size + new Vector3(0, 0, 2 * around);
        int count = App.Picking.Overlap(middle, size, rotation, _inTheWay, ColliderMask);
        return _inTheWay.AsSpan(0, count);
    }

    IEnumerable<CityBuildingBehaviour> GetBuildings(CityBuildingType type, int district) =>
        _city!.GetSlots<CityBuildingBehaviour>().Where(building => building.District.Id == district && building.slotData.buildingType == type);
}
