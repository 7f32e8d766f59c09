namespace Corvane.Town;

/// <summary>A building that has to reach a level before a lot can be used.</summary>
public sealed class SlotDependence(CitySlotInstanceData.Dependence dependence)
{
    public int Level => dependence.level;

    /// <summary>The building on which the lot depends, or null if the town doesn't have it.</summary>
    public CityBuildingBehaviour? Slot => field.Alive() ?? (field = GameScenePlayerCity.Get()?.GetSlot(dependence.sceneId) as CityBuildingBehaviour);

    /// <summary>Returns the model of the building at the required level.</summary>
    public AssetReferenceGameObject? GetView() => Slot?.GetViewForLevel(Level - 1);
}
