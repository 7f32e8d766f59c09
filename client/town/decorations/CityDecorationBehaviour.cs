namespace Corvane.Town;

/// <summary>A decoration that the player can build.</summary>
public sealed class CityDecorationBehaviour : CitySlotBehaviour<CityDecorationSlotData, CityDecorationInstanceData, PlayerCitySlotDecoration>
{
    public override AssetReferenceGameObject? GetView() => profileSlot.IsBuilt ? slotData.mainView : null;
}
