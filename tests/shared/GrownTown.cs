using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Gives the current player all that can stand on farm and town at a level.</summary>
static class GrownTown
{
    public static void Build(int level)
    {
        Inventory.Instance.level = level;
        BuildTown(level);
        var map = PlayerMap.Instance;
        foreach (var building in GameData.All<BuildingData>())
            if (building is ProductionBuildingData or ManufactureData && building.perInstanceData[0].requiredLevel <= level && !map.HaveEntity(building))
                map.Spawn(building, 0, 0, flip: false, spawnBuilt: true);

        var planes = Hydroplanes.Instance;
        planes.boughtIslands ??= new();
        foreach (var island in GameData.All<HydroplaneIslandData>().Where(island => island.requiredLevel <= level))
            planes.boughtIslands[island.itemId] = Timestamp.Now;
    }

    static void BuildTown(int level)
    {
        var city = PlayerCity.Instance;
        while (CityData.Instance.districts.At(city.lastDistrict + 1).ToVariant() is { } next && next.prerequisites.level <= level)
            city.OpenNextDistrict(TransactionSource.Cheat);
        foreach (var place in CityData.Instance.AllSlots.OfType<CityBuildingInstanceData>())
            if (place.DistrictId <= city.lastDistrict && place.requiredLevel <= level)
                city.slots[place.sceneId]!.BuildInitial(place.SlotData!.levels.Count(row => row.requiredLevel <= level));
        city.RecalculateContribution();
    }
}
