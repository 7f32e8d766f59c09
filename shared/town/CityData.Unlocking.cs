namespace Corvane;

// When lots are unlocked: at a level of the player, and after a building on another lot has reached a level.
public partial class CityData
{
    /// <summary>Returns the lots that stay locked until the given lot reaches a certain level, each with that level.</summary>
    public IEnumerable<(CitySlotInstanceData Slot, int Level)> GetDependants(SceneId sceneId) =>
        from lot in _dependants[sceneId]
        let slot = lot.ToVariant()
        from dependence in slot.dependence
        where dependence.sceneId == sceneId
        select (slot, dependence.level);

    /// <summary>Returns the player's level from which something can be built on a lot.</summary>
    public int GetBuildingUnlockLevel(CitySlotInstanceData slot)
    {
        int building = slot is CityBuildingInstanceData { SlotData: CityBuildingSlotData { levels: [var first, ..] } } ? first.requiredLevel : 0;
        return Math.Max(building, slot.requiredLevel);
    }

    /// <summary>Returns the player's level from which something can be built on a lot, or 0 if the lot no longer exists.</summary>
    public int GetBuildingUnlockLevel(SceneId sceneId) => GetSlot(sceneId) is { } slot ? GetBuildingUnlockLevel(slot) : 0;

    /// <summary>Returns the lowest player level from which the building can be built on any of its lots, or 0 if it has no lot.</summary>
    public int GetBuildingUnlockLevel(CitySlotData slot) => GetSlots(slot).Select(GetBuildingUnlockLevel).DefaultIfEmpty().Min();
}
