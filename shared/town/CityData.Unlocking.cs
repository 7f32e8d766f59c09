namespace Corvane;

// When lots are unlocked: at a level of the player, and after a building on another lot has reached a level.
// A lot is a place in the town, with the class CitySlotInstanceData. What can be built there has the class CitySlotData.
public partial class CityData
{
    /// <summary>Returns the lots that stay locked until the given lot reaches a certain level, each with that level.</summary>
    public IEnumerable<(CitySlotInstanceData Slot, int Level)> GetDependants(SceneId sceneId)
    {
        foreach (var dependant in _dependants[sceneId])
        {
            // Experiments can change what a lot depends on. _dependants considers all variants, but only the current player's one counts.
            var lot = dependant.ToVariant();
            foreach (var condition in lot.dependence)
                if (condition.sceneId == sceneId)
                    yield return (lot, condition.level);
        }
    }

    /// <summary>Returns the player's level from which something can be built on a lot: that of the lot or, if it is higher, that of the building.</summary>
    public int GetBuildingUnlockLevel(CitySlotInstanceData lot)
    {
        int buildingLevel = lot is CityBuildingInstanceData { SlotData.levels: [var firstLevel, ..] } ? firstLevel.requiredLevel : 0;
        return Math.Max(buildingLevel, lot.requiredLevel);
    }

    /// <summary>Returns the player's level from which something can be built on a lot, or 0 if the lot no longer exists.</summary>
    public int GetBuildingUnlockLevel(SceneId sceneId) => GetSlot(sceneId) is { } lot ? GetBuildingUnlockLevel(lot) : 0;

    /// <summary>Returns the lowest player level from which the building can be built on any of its lots, or 0 if it has no lot.</summary>
    public int GetBuildingUnlockLevel(CitySlotData building) => GetSlots(building).Select(GetBuildingUnlockLevel).DefaultIfEmpty().Min();
}
