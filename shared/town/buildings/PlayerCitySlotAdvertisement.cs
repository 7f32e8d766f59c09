namespace Corvane;

/// <summary>A place for offers. It stands there as soon as it is unlocked.</summary>
public sealed class PlayerCitySlotAdvertisement : PlayerCitySlot
{
    public new CityAdvertisementSlotData? data => base.data as CityAdvertisementSlotData;

    public override int buildingLevel => 1;

    public override bool IsBuilt => true;
}
