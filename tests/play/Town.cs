using Corvane.Kit;
using Engine;

namespace Corvane.Play;

/// <summary>Finds the objects in the town that tests examine or click. This code runs in the game's process, not in the test's.</summary>
static class Town
{
    public static CityBuildingBehaviour Bureau => GetBuilding("bureau");

    public static CityBuildingBehaviour FirstHouse => GetBuilding("lilyHouse");

    /// <summary>A house in the district that is unlocked last.</summary>
    public static CityBuildingBehaviour LastHouse => GetBuilding("oceanHouse");

    public static CitySlotBehaviour OrderBoard =>
        City.GetSlot(
            CityData.Instance.AllSlots.First(lot => lot.SlotData is CityBuildingSlotData { buildingType: CityBuildingType.Orderboard }).sceneId)!;

    /// <summary>The district that the player can unlock next, or null if all are unlocked.</summary>
    public static CityDistrictBehaviour? NextDistrict => City.GetDistrict(CityDistrictBehaviour.NextDistrictId);

    /// <summary>The sign above <see cref="NextDistrict"/>. A click on it opens the district's screen.</summary>
    public static Component? DistrictSign => NextDistrict?.Tooltip?.Object.GetBelow<Pin>();

    static GameScenePlayerCity City => WorldController.Instance!.Home!.PlayerCity;

    static CityBuildingBehaviour GetBuilding(string name) => City.GetSlots<CityBuildingBehaviour>().Single(building => building.sceneSlot.name == name);
}
