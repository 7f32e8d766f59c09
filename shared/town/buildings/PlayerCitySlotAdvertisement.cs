namespace Corvane;

/// <summary>The lot of an advertisement board, which always counts as built.</summary>
public sealed class PlayerCitySlotAdvertisement : PlayerCitySlot
{
    public new CityAdvertisementSlotData? data => base.data as CityAdvertisementSlotData;

    public override int buildingLevel => 1;

    public override bool IsBuilt => true;
}
