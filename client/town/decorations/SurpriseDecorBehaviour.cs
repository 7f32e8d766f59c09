namespace Corvane.Town;

/// <summary>A decoration that comes from a chest of the bureau.</summary>
public sealed class SurpriseDecorBehaviour : CitySlotBehaviour<CitySurpriseDecorSlotData, CitySurpriseDecorInstanceData, PlayerCitySlotSurpriseDecor>
{
    public override AssetReferenceGameObject? GetView() => profileSlot.IsBuilt ? slotData.mainView : null;
}
