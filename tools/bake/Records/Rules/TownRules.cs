namespace Corvane.Bake.Records.Rules;

/// <summary>Checks that players can complete the town, and that it has all buildings on which features of the game depend.</summary>
static class TownRules
{
    /// <summary>Buildings that must exist as soon as their district is unlocked, because players can't build them.</summary>
    static readonly CityBuildingType[] Standing =
    [
        CityBuildingType.CityHall,
        CityBuildingType.Orderboard,
        CityBuildingType.Port,
        CityBuildingType.FarmBarn,
        CityBuildingType.BureauDesk
    ];

    /// <summary>Buildings that must have a single level, because players couldn't use their features during an upgrade.</summary>
    static readonly CityBuildingType[] Services =
    [
        CityBuildingType.Market,
        CityBuildingType.Hydroplan,
        CityBuildingType.Academy,
        CityBuildingType.GarbageTruck,
        CityBuildingType.ArchitectureBureau,
        CityBuildingType.FarmDoghouse
    ];

    public static void Check(Design design)
    {
        var lots = design.All<CityBuildingInstanceData>().ToList();
        foreach (var lot in lots)
            CheckLot(design, lot, TownGrowth.Slot(lot));
        foreach (var building in design.Growth.Unfinished)
            design.Expect(false, building, "players can't reach its last level");

        var city = design.One<CityData>();
        foreach (var type in Standing.Concat(Services).Append(CityBuildingType.FarmHouse))
            design.Expect(lots.Count(lot => TownGrowth.Slot(lot).buildingType == type) == 1, city,
                $"the town must have exactly one building of the type {type}");
        foreach (var district in city.districts)
            design.Expect(HasHouse(district.item!), district.item!, "this district has no house");
        CheckCustomers(design, lots);

        // Tips refer to the houses of these characters, so the houses must exist.
        var people = design.Settings.characters;
        foreach (var (person, district) in new[] { (people.lily, 0), (people.ray, 0), (people.victoria, 1) })
            design.Expect(
                lots.Any(lot => lot.characters.Contains(person) && lot.district.item == city.districts[district].item && lot.initialLevel == 0 && IsHouse(lot)),
                person, $"district {district} must have a house for this character that players build themselves");

        bool HasHouse(CityDistrictData district) => lots.Any(lot => lot.district.item == district && IsHouse(lot));
    }

    static void CheckLot(Design design, CityBuildingInstanceData lot, CityBuildingSlotData building)
    {
        foreach (var level in building.levels)
            design.Expect(level.requiredProsperity <= design.Growth.Prosperity(level.requiredLevel), building,
                $"at level {level.requiredLevel} the town can't have a prosperity of {level.requiredProsperity}");
        if (Standing.Contains(building.buildingType))
            design.Expect(lot.initialLevel == 1 && building.levels.Length == 1, building, "it must exist from the start, and have a single level");
        if (Services.Contains(building.buildingType))
            design.Expect(lot.initialLevel == 0 && building.levels.Length == 1, building, "players must build it themselves, and it must have a single level");
    }

    /// <summary>Checks that the first district of a new town has enough customers. These are the characters whose buildings are completed.</summary>
    static void CheckCustomers(Design design, List<CityBuildingInstanceData> lots)
    {
        var first = design.One<CityData>().districts[0].item!;
        var customers = lots.Where(lot => lot.district.item == first && lot.initialLevel == TownGrowth.Slot(lot).levels.Length)
            .SelectMany(lot => lot.characters)
            .ToHashSet();
        var board = design.One<OrderBoardConfig>();
        design.Expect(customers.Count >= board.ordersCountByLevel.GetAtLevel(1), first, "a new town has fewer customers than orders");
        design.Expect(customers.Contains(board.firstOrderCharacter), board, "firstOrderCharacter doesn't live in a new town");
    }

    static bool IsHouse(CityBuildingInstanceData lot) => TownGrowth.Slot(lot).buildingType == CityBuildingType.House;
}
