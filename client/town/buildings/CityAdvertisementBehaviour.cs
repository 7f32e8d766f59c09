namespace Corvane.Town;

/// <summary>A board with an offer.</summary>
public sealed class CityAdvertisementBehaviour : CitySlotBehaviour<CityAdvertisementSlotData, CityAdvertisementInstanceData, PlayerCitySlotAdvertisement>
{
    public override AssetReferenceGameObject? GetView() => District.Unlocked ? slotData.mainView : null;
}
