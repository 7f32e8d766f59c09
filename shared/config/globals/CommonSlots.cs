/*
 * Pairs each configured Variant field with a property that resolves it through ToVariant, so that
 * code can reach particular places in the town by way of GlobalConfigs.slots.
 */
namespace Corvane;

/// <summary>The buildings and decorations of the town that code refers to directly.</summary>
public class CommonSlots
{
    public Variant<CityBuildingSlotData> cityHallVariant;
    public Variant<CityBuildingSlotData> garbageTruckVariant;
    /// <summary>
    /// The only decoration among these slots, so its field and its property both use
    /// CityDecorationSlotData.
    /// </summary>
    public Variant<CityDecorationSlotData> loveCitySignVariant;
    public Variant<CityBuildingSlotData> academyVariant;
    public Variant<CityBuildingSlotData> bureauDeskVariant;
    public Variant<CityBuildingSlotData> bureauVariant;
    public Variant<CityBuildingSlotData> farmHouseVariant;
    public Variant<CityBuildingSlotData> farmBarnVariant;

    /// <summary>
    /// Resolved again on each read. The ! only silences the compiler, so a null from ToVariant
    /// would reach the caller unnoticed.
    /// </summary>
    public CityBuildingSlotData cityHall => cityHallVariant.ToVariant()!;
    public CityBuildingSlotData garbageTruck => garbageTruckVariant.ToVariant()!;
    public CityDecorationSlotData loveCitySign => loveCitySignVariant.ToVariant()!;
    public CityBuildingSlotData academy => academyVariant.ToVariant()!;
    public CityBuildingSlotData bureauDesk => bureauDeskVariant.ToVariant()!;
    public CityBuildingSlotData bureau => bureauVariant.ToVariant()!;
    public CityBuildingSlotData farmHouse => farmHouseVariant.ToVariant()!;
    public CityBuildingSlotData farmBarn => farmBarnVariant.ToVariant()!;
}
