using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Develops the current player's farm and town as far as a given level allows.</summary>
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
        planes.TryUpdatePlanes();
        foreach (var island in GameData.All<HydroplaneIslandData>().Where(island => island.requiredLevel <= level && !island.allowOnStart))
            (planes.boughtIslands ??= new())[island.itemId] = Timestamp.Now;
    }

    /// <summary>Adds what players usually have at their level: orders, all copies of each building, production slots and a large barn.</summary>
    /// <param name="storage">The number of items for which the barn needs room.</param>
    public static void AddUsualUpgrades(int storage)
    {
        Orderboard.Instance.Validate();
        foreach (var offer in ShopData.Instance.pages.SelectMany(page => page.pages.Prepend(page)).SelectMany(page => page.availableElements)
            .OfType<ShopEntityItemData>().Where(offer => offer.EntityData is BuildingData and not DecorData).ToArray())
            for (int missing = offer.CurrentLimit - offer.Current; missing > 0; missing--)
                PlayerMap.Instance.Spawn(offer.EntityData!, 0, 0, flip: false, spawnBuilt: true);

        var wallet = Inventory.Instance;
        foreach (var host in Recipes.Instance.buildings.Values.ToArray())
            while (GetSlotCost(host) is { Length: > 0 } cost)
            {
                wallet.Award(cost, checkStorage: false, TransactionSource.Cheat);
                host.UpgradeQueue();
            }
        wallet.storageLevel = Array.FindIndex(GlobalConfigs.Instance.storage, row => row.storageLimit >= storage);
    }

    /// <summary>
    /// Arranges the farm's buildings side by side between the roads, since <see cref="Build"/> creates all of them at one
    /// position. Deletes those that don't fit.
    /// </summary>
    public static void Arrange()
    {
        var map = PlayerMap.Instance;
        RectInt[] fields = [.. LandData.Instance.roadBlocks.Select(block => block.rect).Where(rect => rect is { width: > 1, height: > 1 })];
        int field = 0, x = 0;
        foreach (var (id, building) in map.objects.ToArray())
        {
            int width = building.data!.SizeInt.X;
            if (field < fields.Length && x + width > fields[field].width)
                (field, x) = (field + 1, 0);
            if (field == fields.Length)
            {
                map.TryDeleteEntity(id);
                continue;
            }
            (building.x, building.y) = (fields[field].x + x, fields[field].y);
            x += width;
        }
    }

    /// <summary>Returns the price of the production slot that players usually buy next at their level, or an empty array if they buy none.</summary>
    static ItemStack[] GetSlotCost(RecipeHost host) => host switch
    {
        RecipeHostAnimals animals when !animals.data.SlotRequirements => animals.UpgradeCost,
        RecipeHostFactory { slotCount: < 5, NextSlotInfo: { } next } when Inventory.InstanceReadonly.level >= 20 => next.cost,
        _ => [],
    };

    static void BuildTown(int level)
    {
        var city = PlayerCity.Instance;
        while (CityData.Instance.districts.At(city.lastDistrict + 1).ToVariant() is { } next && next.prerequisites.level <= level)
            city.OpenNextDistrict(TransactionSource.Cheat);
        foreach (var lot in CityData.Instance.AllSlots.OfType<CityBuildingInstanceData>())
            if (lot.DistrictId <= city.lastDistrict && lot.requiredLevel <= level)
                city.slots[lot.sceneId]!.BuildInitial(lot.SlotData!.levels.Count(row => row.requiredLevel <= level));
        city.RecalculateContribution();
    }
}
