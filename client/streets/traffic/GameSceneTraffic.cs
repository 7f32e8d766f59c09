using Corvane.Modules;
using Corvane.Story;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Controls the cars, bicycles and school buses in all unlocked districts.</summary>
public sealed class GameSceneTraffic : WorldComponent<GameSceneTraffic>
{
    public static readonly LayerMask ColliderMask = LayersUtils.TrafficColliderLayer;

    readonly Collider?[] _inTheWay = new Collider?[4];
    TrafficCrossroads[] _crossroads = [];
    GameScenePlayerCity? _city;
    GameSceneMovables? _movables;
    int _districtsCount;

    /// <summary>The random number generator that chooses all vehicles and destinations. Tests replace it, so that each run is the same.</summary>
    internal static Random Chance { get; set; } = Random.Shared;

    public bool IsLoaded => _city.Alive() != null && _movables.Alive() != null;

    public override void WorldLoaded()
    {
        base.WorldLoaded();
        (_city, _movables) = (GameScenePlayerCity.Get(Scene), GameSceneMovables.Get(Scene));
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

    /// <summary>Adds a bicycle to the traffic. The town has one bicycle for each decoration that is built.</summary>
    public void AddBicycle()
    {
        if (IsLoaded)
            AddVehicle(TrafficData.Instance.bicycles).Forget();
    }

    /// <summary>Applies the rules at crossroads. Vehicles wait in front of a crossroads until it is free, and those that are on it go first.</summary>
    /// <param name="vehicle">The vehicle that wants to continue.</param>
    /// <param name="obstacle">The obstacle directly ahead of the vehicle, or null.</param>
    /// <returns>The obstacle for which the vehicle must wait, or null.</returns>
    internal ITrafficObstacle? RegulateCrossroads(TrafficBehaviour vehicle, ITrafficObstacle? obstacle)
    {
        foreach (var crossroads in _crossroads)
            if (obstacle is TrafficBehaviour other && crossroads.HasPriority(vehicle, other))
                obstacle = null;
        TrafficBehaviour? first = null;
        foreach (var crossroads in _crossroads)
            first ??= crossroads.Enter(vehicle, blocked: obstacle != null);
        return obstacle ?? first ?? GameSceneDelivery.Get(Scene)?.GetDrivewayObstacle(vehicle);
    }

    /// <summary>Removes all vehicles from the place where another one is about to appear, including those that would reach it in the meantime.</summary>
    internal void ClearPosition(TrafficBehaviour vehicle, Vector3 position, Vector3 direction)
    {
        const float Around = .5f;
        int count = FindOthers(vehicle, position, Rotation.Look(direction), Around);
        for (int i = 0; i < count; i++)
            if (_inTheWay[i]!.Object.GetAbove<TrafficBehaviour>() is { } other && other != vehicle)
                other.StopMove().Forget();
    }

    /// <summary>Removes all vehicles from the first part of a path.</summary>
    /// <param name="path">The points of the path, in the world.</param>
    /// <param name="length">The length of the first part, in world units.</param>
    public Task ClearPath(IReadOnlyList<Vector3> path, float length) => Task.WhenAll(
        _movables!.Object.AllBelow<TrafficBehaviour>()
            .ToArray()
            .Where(vehicle => IsOn(path, length, vehicle.Object.WorldPosition))
            .Select(vehicle => vehicle.StopMove()));

    /// <summary>Drives a car from building to building until it is removed from the scene.</summary>
    public async Task MoveCar(MovableEntityBehaviour car)
    {
        CitySlotBehaviour? from = null;
        while (IsThere(car))
        {
            bool appears = from == null;
            from ??= await SetNewFrom(car);
            if (from == null)
                return;
            var (to, path) = await FindPath(car, from);
            if (to == null)
            {
                // No road leads to another destination from here, so the car appears again at another building.
                await 1f;
                from = null;
                continue;
            }
            if (appears)
            {
                // Another vehicle may have arrived during the search for a path.
                if (!await WaitForRoom(car, car.Object.WorldPosition, car.Object.Forward))
                    return;
                car.PlayFadeAnim(fadeOut: false);
            }
            from = await car.MovePath(path) ? to : null;
        }
    }

    /// <summary>Drives a school bus past all houses of a district to the school, and later back past the same houses. Then chooses the next district.</summary>
    public async Task MoveBus(MovableEntityBehaviour bus, CitySlotBehaviour school)
    {
        var routes = new Dictionary<(int District, bool IsFromSchool), IReadOnlyList<Vector3>>();
        int district = -1;
        for (bool isFromSchool = false; IsThere(bus); isFromSchool = !isFromSchool)
        {
            if (!isFromSchool)
                district = ChooseDistrict(district);
            if (!routes.TryGetValue((district, isFromSchool), out var route))
            {
                route = await FindRoute(bus, school, district, isFromSchool);
                if (route.Count > 0)
                    routes[(district, isFromSchool)] = route;
            }
            if (route.Count > 1 && await WaitForRoom(bus, route[0], route[1] - route[0]))
            {
                bus.PlayFadeAnim(fadeOut: false);
                await bus.MovePathFadeOut(route);
            }
            if (!IsThere(bus))
                return;
            await 0f;
            await TrafficData.Instance.busCooldown;
        }
    }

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

    async Task AddBus(CityBuildingBehaviour school) => MoveBus(await Spawn(TrafficData.Instance.bus), school).Forget();

    async Task AddVehicle(MovableEntityData[] kinds) => MoveCar(await Spawn(kinds.GetVornRandomElement(Chance))).Forget();

    /// <summary>Creates a vehicle. It stays invisible until it has a position.</summary>
    async Task<MovableEntityBehaviour> Spawn(MovableEntityData data)
    {
        var vehicle = await _movables!.SpawnEntity(data);
        vehicle.Object.Active = false;
        return vehicle;
    }

    /// <summary>Puts a car in front of a random building where there is enough space.</summary>
    /// <returns>The building, or null if the car was removed in the meantime.</returns>
    async Task<CitySlotBehaviour?> SetNewFrom(MovableEntityBehaviour car)
    {
        if (car is RandomTrafficBehaviour random)
            await random.SetRandomVariant();
        while (IsThere(car))
        {
            if (GetDestinations().ToArray() is { Length: > 0 } houses)
            {
                var from = houses.GetVornRandomElement(Chance);
                var position = GameSceneMovables.GetProvider(car.MoveType).GetPathPosition(car.MoveType, from, out var direction);
                if (TryPlace(car, position, direction))
                    return from;
                await 0f;
            }
            else
                await 1f;
        }
        return null;
    }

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

    bool TryPlace(MovableEntityBehaviour vehicle, Vector3 position, Vector3 direction)
    {
        var rotation = Rotation.Look(direction);
        if (FindOthers(vehicle, position, rotation) > 0)
            return false;
        (vehicle.Object.WorldPosition, vehicle.Object.WorldRotation) = (position, rotation);
        return true;
    }

    /// <summary>Finds the vehicles and roadblocks in the space that a vehicle needs, and stores their colliders in <see cref="_inTheWay"/>.</summary>
    /// <param name="around">The additional space in front of the vehicle and behind it, in world units.</param>
    /// <returns>The number of colliders.</returns>
    int FindOthers(MovableEntityBehaviour vehicle, Vector3 position, Quaternion rotation, float around = 0) =>
        App.Picking.Overlap(
            position + Vector3.Transform(vehicle.Bounds.Center, rotation),
            vehicle.Bounds.Size + new Vector3(0, 0, 2 * around),
            rotation, _inTheWay, ColliderMask);

    /// <summary>Finds a path to a random building. Tries several buildings, because the streets can consist of unconnected parts.</summary>
    async Task<(CitySlotBehaviour? to, IReadOnlyList<Vector3> path)> FindPath(MovableEntityBehaviour car, CitySlotBehaviour from)
    {
        const int MostTries = 10;
        CitySlotBehaviour[] houses = [.. GetDestinations().Where(house => house != from)];
        for (int i = 0; i < MostTries && houses.Length > 0; i++)
        {
            var to = houses.GetVornRandomElement(Chance);
            var path = await _movables!.GetPath(car.MoveType, from, to);
            if (path.Count > 0)
                return (to, path);
        }
        return (null, []);
    }

    /// <summary>Returns a random unlocked district with houses, if possible another one than before. Returns -1 if no unlocked district has houses.</summary>
    int ChooseDistrict(int last)
    {
        int[] districts = [.. Enumerable.Range(0, _districtsCount).Where(district => GetBuildings(CityBuildingType.House, district).Any())];
        int[] others = [.. districts.Where(district => district != last)];
        return others.Length > 0 ? others.GetVornRandomElement(Chance) : districts.FirstOrDefault(-1);
    }

    /// <summary>Returns a path that passes all houses of a district, in a circle around its centre. It starts or ends at the school.</summary>
    async Task<IReadOnlyList<Vector3>> FindRoute(MovableEntityBehaviour bus, CitySlotBehaviour school, int district, bool isFromSchool)
    {
        CityBuildingBehaviour[] houses = [.. GetBuildings(CityBuildingType.House, district)];
        if (houses.Length == 0)
            return [];
        var middle = (houses.Select(house => house.Object.WorldPosition).Aggregate(Vector3.Min)
            + houses.Select(house => house.Object.WorldPosition).Aggregate(Vector3.Max)) / 2;
        CitySlotBehaviour[] round = [.. houses.OrderBy(house => MathF.Atan2(house.Object.WorldPosition.Z - middle.Z, house.Object.WorldPosition.X - middle.X))];
        CitySlotBehaviour[] stops = isFromSchool ? [school, .. round] : [.. round, school];
        var route = new List<Vector3>();
        for (int i = 1; i < stops.Length; i++)
            route.AddRange(await _movables!.GetPath(bus.MoveType, stops[i - 1], stops[i]));
        return route;
    }

    /// <summary>Returns the buildings to which cars can drive. Empty during a restart, when there is no profile.</summary>
    IEnumerable<CityBuildingBehaviour> GetDestinations() => Profile.current == null ? [] :
        _city!.GetSlots<CityBuildingBehaviour>().Where(house => house.Interactable && !TrafficData.Instance.IsSkipSlot(house.sceneId));

    IEnumerable<CityBuildingBehaviour> GetBuildings(CityBuildingType type, int district) =>
        _city!.GetSlots<CityBuildingBehaviour>().Where(building => building.District.Id == district && building.slotData.buildingType == type);
}
