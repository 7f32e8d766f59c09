namespace Corvane.Bake.Records.Rules;

/// <summary>The town can grow to its end, and has from the start what the game needs of it.</summary>
static class TownRules
{
    /// <summary>Nobody could tap them into life.</summary>
    static readonly CityBuildingType[] Standing = [CityBuildingType.CityHall, CityBuildingType.Orderboard, CityBuildingType.Port, CityBuildingType.FarmBarn, CityBuildingType.BureauDesk];

    /// <summary>With more than one level, the next one would lock what they offer.</summary>
    static readonly CityBuildingType[] Services =
        [CityBuildingType.Market, CityBuildingType.Hydroplan, CityBuildingType.Academy, CityBuildingType.GarbageTruck, CityBuildingType.ArchitectureBureau, CityBuildingType.FarmDoghouse];

    public static void Check(Design design)
    {
        var places = design.All<CityBuildingInstanceData>().ToList();
        foreach (var place in places)
            CheckPlace(design, place, TownGrowth.Slot(place));
        foreach (var building in design.Growth.Unfinished)
            design.Expect(false, building, "nobody can ever finish it");

        var city = design.One<CityData>();
        foreach (var type in Standing.Concat(Services).Append(CityBuildingType.FarmHouse))
            design.Expect(places.Count(place => TownGrowth.Slot(place).buildingType == type) == 1, city, $"there should be one {type}");
        foreach (var district in city.districts)
            design.Expect(HasHouse(district.item!), district.item!, "nobody can live there");
        CheckCustomers(design, places);

        // Hints on the farm speak of these.
        var people = design.Settings.characters;
        foreach (var (person, district) in new[] { (people.lily, 0), (people.ray, 0), (people.victoria, 1) })
            design.Expect(places.Any(place => place.characters.Contains(person) && place.district.item == city.districts[district].item && place.initialLevel == 0 && IsHouse(place)),
                person, $"a house should wait for them in district {district}");

        bool HasHouse(CityDistrictData district) => places.Any(place => place.district.item == district && IsHouse(place));
    }

    static void CheckPlace(Design design, CityBuildingInstanceData place, CityBuildingSlotData building)
    {
        foreach (var level in building.levels)
            design.Expect(level.requiredProsperity <= design.Growth.Prosperity(level.requiredLevel), building,
                $"at level {level.requiredLevel} the town can't have a prosperity of {level.requiredProsperity}");
        if (Standing.Contains(building.buildingType))
            design.Expect(place.initialLevel == 1 && building.levels.Length == 1, building, "it should stand from the start, with one level");
        if (Services.Contains(building.buildingType))
            design.Expect(place.initialLevel == 0 && building.levels.Length == 1, building, "the player should build it, with one level");
    }

    /// <summary>Orders come from people whose houses are finished.</summary>
    static void CheckCustomers(Design design, List<CityBuildingInstanceData> places)
    {
        var first = design.One<CityData>().districts[0].item!;
        var customers = places.Where(place => place.district.item == first && place.initialLevel == TownGrowth.Slot(place).levels.Length).SelectMany(place => place.characters).ToHashSet();
        var board = design.One<OrderBoardConfig>();
        design.Expect(customers.Count >= board.ordersCountByLevel.GetAtLevel(1), first, "a new town has fewer customers than orders");
        design.Expect(customers.Contains(board.firstOrderCharacter), board, "the first customer isn't in town yet");
    }

    static bool IsHouse(CityBuildingInstanceData place) => TownGrowth.Slot(place).buildingType == CityBuildingType.House;
}
