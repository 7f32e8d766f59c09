/*
 * Runs through the town's buildings once, lazily, and turns those that match the given level into
 * entries marked as an upgrade, a new building or a further one of the same item; without a town,
 * the result is empty.
 */
using Corvane.Town;
using static Corvane.Gui.Shell.UnlockedView;

namespace Corvane.Gui.Town;

/// <summary>Finds the buildings in the town that become available, or can be upgraded again, at a player level. The level-up screen lists them.</summary>
static class TownNews
{
    static readonly Lkey AvailableForBuild = "You can build it in town now.";

    /// <summary>
    /// The level must match exactly: at level 7, a requirement of 6 is not listed. canUpgrade is
    /// tested before levelData, whose index would be out of range at the last level.
    /// </summary>
    public static IEnumerable<Data> Find(int level)
    {
        // Buildings can share their settings. The first match decides whether the entry is an
        // upgrade or a new building.
        var listed = new HashSet<CitySlotData>();
        foreach (var building in GameScenePlayerCity.Get()?.GetSlots<CityBuildingBehaviour>() ?? [])
            if (building is { Interactable: true, canUpgrade: true }
                && (building.sceneSlot.requiredLevel == level || building.levelData.requiredLevel == level)
                && listed.Add(building.slotData))
                yield return building.isBuilt
                    ? new(UnlockType.Upgrade, building.slotData.caption, AvailableForBuild, building.GetDefaultView(), isCity: true, building.clientLevel + 1)
                    : new(
                        IsBuiltElsewhere(building) ? UnlockType.Increase : UnlockType.New,
                        building.slotData.caption, AvailableForBuild, building.slotData.mainView, isCity: true);
    }

    /// <summary>
    /// The building itself never counts, because Find only asks about unbuilt ones.
    /// </summary>
    static bool IsBuiltElsewhere(CityBuildingBehaviour building) =>
        GameScenePlayerCity.Get()!.GetSlots(building.slotData.itemId).Any(other => other is CityBuildingBehaviour { Interactable: true, isBuilt: true });
}
