namespace Corvane.Town;

/// <summary>A building that has to reach a level before a lot can be used.</summary>
public sealed class SlotDependence(CitySlotInstanceData.Dependence dependence)
{
    public int Level => dependence.level;

    /// <summary>The building on which the lot depends, or null if the town doesn't have it.</summary>
    public CityBuildingBehaviour? Slot => field.Alive() ?? (field = GameScenePlayerCity.Get()?.GetSlot(dependence.sceneId) as CityBuildingBehaviour);

    /// <summary>Whether the building still has to reach the level. Level 0 means the same as 1: the building must exist.</summary>
    public bool IsUnmet => Slot is { } building && building.clientLevel < Math.Max(Level, 1);

    /// <summary>Whether lots that only appear after the building are still hidden.</summary>
    /// <remarks>Compares its saved level. <see cref="IsUnmet"/> compares the visible one, which can be higher in a locked district.</remarks>
    public bool HidesLot =>
        // Lots have negative ids. Looking for another id would throw an exception.
        dependence.sceneId < SceneId.None
        && PlayerCity.InstanceReadonly.slots[dependence.sceneId] is { } building
        && (building.IsLockedByDependence || building.buildingLevel < Level);

    /// <summary>Returns the model of the building at the required level.</summary>
    public AssetReferenceGameObject? GetView() => Slot?.GetViewForLevel(Level - 1);
}
