/*
 * Fits lots to the current configuration if v is below 3, then converts build times and skins slot
 * by slot. Bounds on v select some steps; the others run on every call and change nothing when
 * repeated.
 */
using MongoDB.Bson;

namespace Corvane.Modules;

// Converts towns that older versions have saved.
public sealed partial class PlayerCity
{
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        if (v < 3)
            FitToNewBuildings();
        foreach (var slot in slots.Values)
        {
            if (v < 4 && slot.BuildInProgress)
                slot.buildDuration = slot.BaseBuildDuration;
            // The steps below add to this list and count it, so null must go first. The single
            // skin is copied into it before being cleared.
            slot.skins ??= [];
            if (v < 5 && slot.skin != ItemId.None)
                slot.skins.Add(slot.skin);
            // Older versions used -1 for a group without a skin.
            for (int i = 0; i < slot.skins.Count; i++)
                if (slot.skins[i] == (ItemId)(-1))
                    slot.skins[i] = ItemId.None;
            slot.skin = ItemId.None;
        }
    }

    /// <summary>Resets lots on which the garbage truck, the academy and the bureau now stand, because older towns had other buildings there.</summary>
    void FitToNewBuildings()
    {
        foreach (var (key, slot) in slots)
            slot.sceneData = CityData.Instance.GetSlot(key)?.itemId ?? ItemId.None;

        var common = GlobalConfigs.Instance.slots;
        int level = Inventory.InstanceReadonly.level;
        if (v < 1 && common.garbageTruck is { } truckData && slots.GetBuilding(truckData, out var truckId) is { level: > 0 } truck
            && level < CityData.Instance.GetBuildingUnlockLevel(truckId))
            truck.Reset();
        if (v < 2 && common.academy is { } academyData && slots.GetBuilding(academyData, out var academyId) is { level: > 0 } academy)
        {
            // With an unlock level of 10, a player at 11 keeps the academy and skips labStory; at
            // exactly 10 it is reset, whereas the truck would stay.
            if (level > CityData.Instance.GetBuildingUnlockLevel(academyId))
            {
                if (GlobalConfigs.Instance.tales.labStory is { } labStory)
                    Tales.Instance.SkipTale(labStory);
            }
            else
            {
                // Without an entry, the tutorial counts as Unseen again.
                Tutorial.Instance.tutorials.Remove(TutorialId.RecipesUpgrade);
                academy.Reset();
            }
        }
        // Needs no comparison with the player's level, unlike the two above.
        if (common.bureau is { } bureauData)
            slots.GetBuilding(bureauData, out _)?.Reset();
    }
}
