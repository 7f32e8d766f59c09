using Corvane.Modules;
using Corvane.Story;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Sends cars, bicycles and school buses through the districts that are open. They never leave again.</summary>
public sealed class GameSceneTraffic : WorldComponent<GameSceneTraffic>
{
    public static readonly LayerMask ColliderMask = LayersUtils.TrafficColliderLayer;

    readonly Collider?[] _inTheWay = new Collider?[4];
    TrafficCrossroads[] _crossroads = [];
    GameScenePlayerCity? _city;
    GameSceneMovables? _movables;
    int _districtsCount;

    public bool IsLoaded => _city.Alive() != null && _movables.Alive() != null;

    public override void WorldLoaded()
    {
        base.WorldLoaded();
        (_city, _movables) = (GameScenePlayerCity.Get(Scene), GameSceneMovables.Get(Scene));
        if (!IsLoaded || CityBuilder.GetBuilder() is not { } streets)
            return;
        _crossroads = [.. streets.Nodes.Where(node => CityBuilderPathUtils.Support(node, MovableMoveType.Vehicle) && node.Polygon is CrossroadsCityPolygon { Crosswalk: false })
            .Select(node => new TrafficCrossroads(node.Position + streets.Object.WorldPosition, node.size))];
        Own(PlayerCity.Follow(OnCityChanged));
        Own(EventManager.Instance.AddHandler<CitySlotBehaviour.BuildComplete>(OnBuildComplete));
        foreach (var decoration in _city!.GetSlots<CityDecorationBehaviour>())
            if (decoration.IsBuilt)
                AddBicycle();
    }

    /// <summary>Each decoration brings somebody who rides through the town to see it.</summary>
    public void AddBicycle()
    {
        if (IsLoaded)
            AddVehicle(TrafficData.Instance.bicycles).Forget();
    }

    /// <summary>Vehicles queue before crossroads, and hurry over them.</summary>
    /// <param name="vehicle">Who drives.</param>
    /// <param name="obstacle">What is before it.</param>
    /// <returns>For whom it has to wait.</returns>
    internal ITrafficObstacle? RegulateCrossroads(TrafficBehaviour vehicle, ITrafficObstacle? obstacle)
    {
        foreach (var crossroads in _crossroads)
            if (obstacle is TrafficBehaviour other && crossroads.HasPriority(vehicle, other))
                obstacle = null;
        TrafficBehaviour? first = null;
        foreach (var crossroads in _crossroads)
            first ??= crossroads.Enter(vehicle, blocked: obstacle != null);
        return obstacle ?? first ?? GameSceneDelivery.Get(Scene)?.GetDrive(vehicle);
    }

    /// <summary>Whoever stands where the vehicle is about to appear vanishes, and whoever would get there until then.</summary>
    internal void MakeRoom(TrafficBehaviour vehicle, Vector3 position, Vector3 direction)
    {
        const float Around = .5f;
        int count = FindOthers(vehicle, position, Rotation.Look(direction), Around);
        for (int i = 0; i < count; i++)
            if (_inTheWay[i]!.Object.GetAbove<TrafficBehaviour>() is { } other && other != vehicle)
                other.StopMove().Forget();
    }

    /// <summary>Whoever drives there vanishes: somebody comes who doesn't wait.</summary>
    /// <param name="way">Points in the world.</param>
    /// <param name="length">So far from its first one.</param>
    public Task ClearWay(IReadOnlyList<Vector3> way, float length) => Task.WhenAll(
        _movables!.Object.AllBelow<TrafficBehaviour>().ToArray().Where(vehicle => IsOn(way, length, vehicle.Object.WorldPosition)).Select(vehicle => vehicle.StopMove()));

    /// <summary>A car on its way from house to house, for as long as it is there.</summary>
    public async Task MoveCar(MovableEntityBehaviour car)
    {
        CitySlotBehaviour? from = null;
        while (IsThere(car))
        {
            bool appears = from == null;
            from ??= await SetNewFrom(car);
            if (from == null)
                return;
            var (to, path) = await FindWay(car, from);
            if (to == null)
            {
                // Nobody can get away from here, or all houses but this one are closed.
                await 1f;
                from = null;
                continue;
            }
            if (appears)
            {
                // While it looked for a way, somebody else may have come.
                if (!await WaitForRoom(car, car.Object.WorldPosition, car.Object.Forward))
                    return;
                car.PlayFadeAnim(fadeOut: false);
            }
            from = await car.MovePath(path) ? to : null;
        }
    }

    /// <summary>The school bus takes the children of one district after another to school, and home again.</summary>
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

    static bool IsOn(IReadOnlyList<Vector3> way, float length, Vector3 place)
    {
        const float HalfLane = .4f;
        for (int i = 1; i < way.Count && length > 0; i++)
        {
            var step = way[i] - way[i - 1];
            float size = step.Length();
            if (size == 0)
                continue;
            float along = Math.Clamp(Vector3.Dot(place - way[i - 1], step / size), 0, MathF.Min(size, length));
            if (Vector3.Distance(place, way[i - 1] + step * (along / size)) < HalfLane)
                return true;
            length -= size;
        }
        return false;
    }

    /// <summary>With its scene it goes at once, but leaves it only at the end of the frame.</summary>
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

    async Task AddVehicle(MovableEntityData[] kinds) => MoveCar(await Spawn(kinds.GetVornRandomElement())).Forget();

    /// <summary>Nobody sees it before it has found its place.</summary>
    async Task<MovableEntityBehaviour> Spawn(MovableEntityData data)
    {
        var vehicle = await _movables!.SpawnEntity(data);
        vehicle.Object.Active = false;
        return vehicle;
    }

    /// <summary>Puts it before any house where there is room.</summary>
    /// <returns>The house; none when the vehicle is gone meanwhile.</returns>
    async Task<CitySlotBehaviour?> SetNewFrom(MovableEntityBehaviour car)
    {
        if (car is RandomTrafficBehaviour random)
            await random.SetRandomVariant();
        while (IsThere(car))
        {
            if (GetDestinations().ToArray() is { Length: > 0 } houses)
            {
                var from = houses.GetVornRandomElement();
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
            if (!Scenario.IsBetweenBars && TryPlace(vehicle, position, direction))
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

    /// <param name="vehicle">Who needs the room.</param>
    /// <param name="position">Where it will be.</param>
    /// <param name="rotation">How it will stand there.</param>
    /// <param name="around">How much more room it needs before it and behind it.</param>
    int FindOthers(MovableEntityBehaviour vehicle, Vector3 position, Quaternion rotation, float around = 0) =>
        App.Picking.Overlap(position + Vector3.Transform(vehicle.Bounds.Center, rotation), vehicle.Bounds.Size + new Vector3(0, 0, 2 * around), rotation, _inTheWay, ColliderMask);

    /// <summary>Tries several houses: the streets may fall into parts.</summary>
    async Task<(CitySlotBehaviour? to, IReadOnlyList<Vector3> path)> FindWay(MovableEntityBehaviour car, CitySlotBehaviour from)
    {
        const int MostTries = 10;
        CitySlotBehaviour[] houses = [.. GetDestinations().Where(house => house != from)];
        for (int i = 0; i < MostTries && houses.Length > 0; i++)
        {
            var to = houses.GetVornRandomElement();
            var path = await _movables!.GetPath(car.MoveType, from, to);
            if (path.Count > 0)
                return (to, path);
        }
        return (null, []);
    }

    /// <summary>Any open district with houses but the last one, if there is a choice.</summary>
    int ChooseDistrict(int last)
    {
        int[] districts = [.. Enumerable.Range(0, _districtsCount).Where(district => GetBuildings(CityBuildingType.House, district).Any())];
        int[] others = [.. districts.Where(district => district != last)];
        return others.Length > 0 ? others.GetVornRandomElement() : districts.FirstOrDefault(-1);
    }

    /// <summary>Past all houses of a district, around its middle.</summary>
    async Task<IReadOnlyList<Vector3>> FindRoute(MovableEntityBehaviour bus, CitySlotBehaviour school, int district, bool isFromSchool)
    {
        CityBuildingBehaviour[] houses = [.. GetBuildings(CityBuildingType.House, district)];
        if (houses.Length == 0)
            return [];
        var middle = (houses.Select(house => house.Object.WorldPosition).Aggregate(Vector3.Min) + houses.Select(house => house.Object.WorldPosition).Aggregate(Vector3.Max)) / 2;
        CitySlotBehaviour[] round = [.. houses.OrderBy(house => MathF.Atan2(house.Object.WorldPosition.Z - middle.Z, house.Object.WorldPosition.X - middle.X))];
        CitySlotBehaviour[] stops = isFromSchool ? [school, .. round] : [.. round, school];
        var route = new List<Vector3>();
        for (int i = 1; i < stops.Length; i++)
            route.AddRange(await _movables!.GetPath(bus.MoveType, stops[i - 1], stops[i]));
        return route;
    }

    /// <summary>None when the game restarts: the profile goes before the scene does.</summary>
    IEnumerable<CityBuildingBehaviour> GetDestinations() => Profile.current == null ? [] :
        _city!.GetSlots<CityBuildingBehaviour>().Where(house => house.Interactable && !TrafficData.Instance.IsSkipSlot(house.sceneId));

    IEnumerable<CityBuildingBehaviour> GetBuildings(CityBuildingType type, int district) =>
        _city!.GetSlots<CityBuildingBehaviour>().Where(building => building.District.Id == district && building.slotData.buildingType == type);
}
