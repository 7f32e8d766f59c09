using Corvane.World;

namespace Corvane.Town;

/// <summary>Finds the building or district with which the player can increase the town's population or prosperity soonest.</summary>
static class TownGrowth
{
    /// <summary>Returns the building or district, or null if there is none.</summary>
    /// <param name="missing">What to increase: population or prosperity. For a level, the result is null, because the town doesn't raise it.</param>
    public static EntityBehaviour? Find(Requirement.Type missing)
    {
        if (missing == Requirement.Type.Level || GameScenePlayerCity.Get() is not { } city)
            return null;
        var building = FindBuilding(city, missing);
        if (building is { CanFinishBuild: true } or { CanBegin: true })
            return building;
        // The next district contains new buildings. As long as the player can't open it, the buildings with another level are the better aim.
        var district = city.GetDistrict(CityDistrictBehaviour.NextDistrictId);
        bool isBetter = district is { CanOpen: true } || building is { canUpgrade: false };
        return isBetter && district != null ? district : building;
    }

    /// <summary>Returns the building whose next level the player can have soonest. The first criterion in which buildings differ decides.</summary>
    static CityBuildingBehaviour? FindBuilding(GameScenePlayerCity city, Requirement.Type missing) => city.GetSlots<CityBuildingBehaviour>()
        .Where(building => building.Interactable
            && (missing == Requirement.Type.Prosperity ? building.slotData.IsInfrastructure : building.slotData.IsLivingHouse))
        .OrderByDescending(building => building.CanFinishBuild)
        .ThenByDescending(building => building.CanBegin && building.CanPay)
        .ThenByDescending(building => building.CanBegin)
        // If all requirements are met, but no construction can begin, one is already in progress.
        .ThenByDescending(building => building.CanUpgradeNow)
        .ThenByDescending(building => building.CanBuildNow)
        // CanUpgrade means that the player's level is high enough, and canUpgrade only that there is a next level at all.
        .ThenByDescending(building => building.CanUpgrade)
        .ThenByDescending(building => building.canUpgrade)
        .ThenBy(building => building.isBuilt)
        .ThenBy(building => building.sceneSlot.requiredLevel)
        .FirstOrDefault();
}
