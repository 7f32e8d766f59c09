namespace Corvane;

/// <summary>The lot of an advertisement board. The board is built automatically when the lot is unlocked.</summary>
public sealed class PlayerCitySlotAdvertisement : PlayerCitySlot
{
    public new CityAdvertisementSlotData? data => base.data as CityAdvertisementSlotData;

    public override int buildingLevel => 1;

    public override bool IsBuilt => true;
}
