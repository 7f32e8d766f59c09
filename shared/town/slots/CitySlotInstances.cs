namespace Corvane;

/// <summary>A lot for a building.</summary>
public class CityBuildingInstanceData : CitySlotInstanceData<CityBuildingSlotData, PlayerCitySlotBuilding>
{
    /// <summary>The characters who live or work in the building. They place orders from it once it is fully upgraded.</summary>
    public CharacterData[] characters = [];
}

/// <summary>A lot for a decoration.</summary>
public class CityDecorationInstanceData : CitySlotInstanceData<CityDecorationSlotData, PlayerCitySlotDecoration>;

/// <summary>A lot for a decoration from the architecture bureau's chests.</summary>
public class CitySurpriseDecorInstanceData : CitySlotInstanceData<CitySurpriseDecorSlotData, PlayerCitySlotSurpriseDecor>;

/// <summary>A lot for an advertisement board.</summary>
public class CityAdvertisementInstanceData : CitySlotInstanceData<CityAdvertisementSlotData, PlayerCitySlotAdvertisement>;
