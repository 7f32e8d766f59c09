namespace Corvane.Modules;

// Queries about the lots of the town and their skins.
public sealed partial class PlayerCity
{
    /// <summary>Returns the lot whose upgrade is the cheapest to speed up, because it ends first. None if nothing is being upgraded.</summary>
    public static SceneId FindCheapestSpeedUp()
    {
        var first = SceneId.None;
        var firstTime = Timestamp.Maximum;
        foreach (var (key, slot) in InstanceReadonly.slots)
            if (slot is PlayerCitySlotBuilding { stepTime: { IsActive: true } time } && time < firstTime)
                (first, firstTime) = (key, time);
        return first;
    }

    /// <summary>Returns what the player must reach for the first lot of a building: a district or, if it is unlocked, a player level.</summary>
    /// <remarks>If the building has several lots, the lowest district and the lowest level may belong to different ones.</remarks>
    /// <returns>Null if nothing is missing. If the building has no lot, a district that doesn't exist.</returns>
    public static Requirement? GetSlotRequirement(CitySlotData data)
    {
        const int Unreachable = 99; // Higher than all districts and player levels.
        var city = InstanceReadonly;
        var lots = CityData.Instance.GetSlots(data).ToArray();
        if (lots.Any(lot => city.IsDistrictUnlocked(lot.DistrictId) && Inventory.InstanceReadonly.level >= lot.requiredLevel))
            return null;
        int district = lots.Select(lot => lot.DistrictId).Append(Unreachable).Min();
        int level = lots.Select(lot => lot.requiredLevel).Append(Unreachable).Min();
        return city.IsDistrictUnlocked(district) ? Requirement.Level(level, CompareType.GreaterOrEqual) : Requirement.District(district);
    }

    public bool IsDistrictUnlocked(int id) => id <= lastDistrict;

    /// <summary>Returns whether a lot is unlocked. If the lot is for a building, that must also be built.</summary>
    public bool IsSlotUnlocked(SceneId sceneId) => slots[sceneId] switch
    {
        PlayerCitySlotBuilding building => building.UnlockedAndBuilt,
        { } slot => slot.Unlocked,
        null => false,
    };

    /// <summary>Returns whether the skin is applied to what is built on the lot.</summary>
    public bool HasSkin(PlayerCitySlot? slot, CitySlotSkinData skin) => slot is { CanWearSkins: true } && slot.skins.Contains(skin.itemId);

    public bool HasSkin(CitySlotInstanceData lot, CitySlotSkinData skin) => HasSkin(slots[lot.sceneId], skin);

    /// <summary>Returns whether the skin is applied anywhere in the town.</summary>
    public bool HasSkin(CitySlotSkinData skin) => slots.Values.Any(slot => HasSkin(slot, skin));

    /// <summary>Returns the first lot for a building or decoration, or None.</summary>
    /// <param name="data">The building or decoration.</param>
    /// <param name="districtUnlocked">Whether to leave out lots in locked districts.</param>
    public SceneId GetFirstSceneId(CitySlotData data, bool districtUnlocked) => CityData.Instance.GetSlots(data)
        .FirstOrDefault(lot => !districtUnlocked || IsDistrictUnlocked(lot.DistrictId))?.sceneId ?? SceneId.None;
}
