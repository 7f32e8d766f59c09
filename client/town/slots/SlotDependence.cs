namespace Corvane.Town;

/// <summary>A building that has to reach a level before a lot can be used.</summary>
public sealed class SlotDependence(CitySlotInstanceData.Dependence dependence)
{
    CityBuildingBehaviour? _slot;

    public int Level => dependence.level;

    /// <summary>Null when no such building stands in the town.</summary>
    public CityBuildingBehaviour? Slot => _slot.Alive() ?? (_slot = GameScenePlayerCity.Get()?.GetSlot(dependence.sceneId) as CityBuildingBehaviour);

    /// <summary>What the building looks like at that level.</summary>
    public AssetReferenceGameObject? GetView() => Slot?.GetViewForLevel(Level - 1);
}
