using Corvane.Town;

namespace Corvane.Streets;

// Drives the school buses. Each district with a school has one, which serves all unlocked districts.
public sealed partial class GameSceneTraffic
{
    /// <summary>Drives a school bus past all houses of a district to the school, and later back past the same houses. Then chooses the next district.</summary>
    public async Task MoveBus(MovableEntityBehaviour bus, CitySlotBehaviour school)
    {
        // Each route is found only once. So the bus doesn't pass houses that are built after its first trip through their district.
        var routes = new Dictionary<(int? District, bool IsFromSchool), IReadOnlyList<Vector3>>();
        int? district = null;
        while (IsThere(bus))
        {
            district = ChooseDistrict(last: district);
            await MakeTrip(isFromSchool: false);
            if (IsThere(bus))
                await MakeTrip(isFromSchool: true);
        }

        async Task MakeTrip(bool isFromSchool)
        {
            if (!routes.TryGetValue((district, isFromSchool), out var route))
                route = await FindRoute(bus, school, district, isFromSchool);
            // Without a route, the bus misses this trip.
            if (route.Count > 1)
            {
                routes[(district, isFromSchool)] = route;
                bool isVisible = await Appear(bus, route[0], route[1] - route[0]);
                if (isVisible)
                    await bus.MovePathFadeOut(route);
            }
            if (!IsThere(bus))
                return;
            // Ends the frame. Otherwise, a bus without a route and without a cooldown would freeze the game.
            await 0f;
            await TrafficData.Instance.busCooldown;
        }
    }

    async Task AddBus(CityBuildingBehaviour school) => await AddVehicle(TrafficData.Instance.bus, bus => MoveBus(bus, school));

    /// <summary>Returns a random unlocked district with houses, if possible another one than before. Null if no unlocked district has houses.</summary>
    int? ChooseDistrict(int? last)
    {
        int?[] districts = [.. Enumerable.Range(0, _districtsCount).Where(id => _city!.GetBuildings(CityBuildingType.House, id).Any()).Cast<int?>()];
        int?[] others = [.. districts.Where(district => district != last)];
        return others.Length > 0 ? others.GetVornRandomElement(Chance) : districts.FirstOrDefault();
    }

    /// <summary>Returns a path from or to the school that passes all houses of a district, in a circle around their centre. Empty without houses.</summary>
    async Task<IReadOnlyList<Vector3>> FindRoute(MovableEntityBehaviour bus, CitySlotBehaviour school, int? district, bool isFromSchool)
    {
        CityBuildingBehaviour[] houses = district is { } id ? [.. _city!.GetBuildings(CityBuildingType.House, id)] : [];
        if (houses.Length == 0)
            return [];
        Vector3[] positions = [.. houses.Select(house => house.Object.WorldPosition)];
        var middle = (positions.Aggregate(Vector3.Min) + positions.Aggregate(Vector3.Max)) / 2;
        float GetAngle(Vector3 position) => MathF.Atan2(position.Z - middle.Z, position.X - middle.X);
        // The first house is always the same, even if another one is nearer to the school.
        CitySlotBehaviour[] round = [.. houses.OrderBy(house => GetAngle(house.Object.WorldPosition))];
        CitySlotBehaviour[] stops = isFromSchool ? [school, .. round] : [.. round, school];
        var route = new List<Vector3>();
        for (int i = 1; i < stops.Length; i++)
        {
            var path = await _movables!.GetPath(bus.MoveType, stops[i - 1], stops[i]);
            route.AddRange(path);
        }
        return route;
    }
}
