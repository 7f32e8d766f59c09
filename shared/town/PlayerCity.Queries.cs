namespace Corvane.Modules;

// What screens and other rules ask about the lots of the town.
public sealed partial class PlayerCity
{
    /// <summary>Returns the lot whose upgrade ends first, and so is the cheapest to speed up. None if nothing is being upgraded.</summary>
    public static SceneId FindCheapestSpeedUp() => InstanceReadonly.slots.Values.OfType<PlayerCitySlotBuilding>()
        .Where(building => building.stepTime.IsActive)
        .MinBy(building => building.stepTime)?.sceneId ?? SceneId.None;

    /// <summary>Returns what the player must reach for a building's lot: a district or, if that is unlocked, a player level.</summary>
    /// <remarks>With several lots, the lowest district and the lowest level count, even if they belong to different lots.</remarks>
    /// <returns>Null if nothing is missing.</returns>
    public static Requirement? GetSlotRequirement(CitySlotData data)
    {
        var lots = CityData.Instance.GetSlots(data).ToArray();
        if (lots.Length == 0)
            return new(Requirement.Type.District, 99); // There is no such district, so the building stays locked.
        return Requirement.District(lots.Min(lot => lot.DistrictId))
            ?? Requirement.Level(lots.Min(lot => lot.requiredLevel), CompareType.GreaterOrEqual);
    }

    /// <summary>Returns whether a lot is unlocked and the requirements for its next level are met. A building must also be built.</summary>
    public bool IsSlotUnlocked(SceneId sceneId) => slots[sceneId] switch
    {
        PlayerCitySlotBuilding building => building.UnlockedAndBuilt,
        { } slot => slot.Unlocked,
        null => false,
    };

    /// <summary>Returns the first lot for a building or decoration, or None.</summary>
    /// <param name="data">The building or decoration.</param>
    /// <param name="districtUnlocked">Whether to leave out lots in locked districts.</param>
    public SceneId GetFirstSceneId(CitySlotData data, bool districtUnlocked) => CityData.Instance.GetSlots(data)
        .FirstOrDefault(lot => !districtUnlocked || IsDistrictUnlocked(lot.DistrictId))?.sceneId ?? SceneId.None;
}
