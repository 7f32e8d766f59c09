using Corvane.Town;

namespace Corvane.Streets;

// Drives the school buses. Each district with a school has one, which serves all unlocked districts.
public sealed partial class GameSceneTraffic
{
    /// <summary>Drives a school bus past all houses of a district to the school, and later back past the same houses. Then chooses the next district.</summary>
    public async Task MoveBus(MovableEntityBehaviour bus, CitySlotBehaviour school)
    {
        // Streets and lots never move, so each route is found only once.
        var routes = new Dictionary<(int District, bool IsToSchool), IReadOnlyList<Vector3>>();
        int? chosen = null;
        for (bool isToSchool = true; IsThere(bus); isToSchool = !isToSchool)
        {
            if (isToSchool)
                chosen = ChooseDistrict(last: chosen);
            if (chosen is { } district)
                await MakeTrip(district, isToSchool);
            if (!IsThere(bus))
                return;
            // Ends the frame. Otherwise, a bus without a route and without a cooldown would freeze the game.
            await 0f;
            await TrafficData.Instance.busCooldown;
        }

        async Task MakeTrip(int district, bool isToSchool)
        {
            if (!routes.TryGetValue((district, isToSchool), out var route))
                route = await FindRoute(bus, school, district, isToSchool);
            // Without a route, the bus misses this trip.
            if (route.Count < 2)
                return;
            routes[(district, isToSchool)] = route;
            bool isVisible = await Appear(bus, route[0], route[1] - route[0]);
            if (isVisible)
                await bus.MovePathFadeOut(route);
        }
    }

    async Task AddBus(CityBuildingBehaviour school) => await AddVehicle(TrafficData.Instance.bus, bus => MoveBus(bus, school));

    /// <summary>Returns a random unlocked district with houses, if possible another one than before. Null if no unlocked district has houses.</summary>
    int? ChooseDistrict(int? last)
    {
        int?[] districts = [.. Enumerable.Range(0, _districtsCount).Where(district => _city!.GetBuildings(CityBuildingType.House, district).Any())];
        int?[] others = [.. districts.Where(district => district != last)];
        return others.Length > 0 ? others.GetVornRandomElement(Chance) : districts.FirstOrDefault();
    }

    /// <summary>Returns a path that passes all houses of a district and then leads to the school, or leads from the school to the houses.</summary>
    async Task<IReadOnlyList<Vector3>> FindRoute(MovableEntityBehaviour bus, CitySlotBehaviour school, int district, bool isToSchool)
    {
        var round = GetRound(district);
        CitySlotBehaviour[] stops = isToSchool ? [.. round, school] : [school, .. round];
        var route = new List<Vector3>();
        for (int i = 1; i < stops.Length; i++)
        {
            var path = await _movables!.GetPath(bus.MoveType, stops[i - 1], stops[i]);
            route.AddRange(path);
        }
        return route;
    }

    /// <summary>Returns all houses of a district in a circle around their centre, including lots on which the player hasn't built them yet.</summary>
    IEnumerable<CityBuildingBehaviour> GetRound(int district)
    {
        CityBuildingBehaviour[] houses = [.. _city!.GetBuildings(CityBuildingType.House, district)];
        Vector3[] positions = [.. houses.Select(house => house.Object.WorldPosition)];
        var middle = (positions.Aggregate(Vector3.Min) + positions.Aggregate(Vector3.Max)) / 2;
        float GetAngle(Vector3 position) => MathF.Atan2(position.Z - middle.Z, position.X - middle.X);
        return houses.OrderBy(house => GetAngle(house.Object.WorldPosition));
    }
}
