namespace Corvane;

/// <summary>A place for a building.</summary>
public class CityBuildingInstanceData : CitySlotInstanceData<CityBuildingSlotData, PlayerCitySlotBuilding>
{
    /// <summary>Who lives or works here; they bring orders once the building is complete.</summary>
    public CharacterData[] characters = [];
}

/// <summary>A place for a decoration.</summary>
public class CityDecorationInstanceData : CitySlotInstanceData<CityDecorationSlotData, PlayerCitySlotDecoration>;

/// <summary>A place for a decoration won from a bureau chest.</summary>
public class CitySurpriseDecorInstanceData : CitySlotInstanceData<CitySurpriseDecorSlotData, PlayerCitySlotSurpriseDecor>;

/// <summary>A place for an advertisement board.</summary>
public class CityAdvertisementInstanceData : CitySlotInstanceData<CityAdvertisementSlotData, PlayerCitySlotAdvertisement>;
