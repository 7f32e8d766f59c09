namespace Corvane.Modules;

// Queries about the town.
public sealed partial class PlayerCity : IDeficitSource
{
    /// <summary>Returns the lot whose building finishes its upgrade first, or <see cref="SceneId.None"/> if nothing is being upgraded.</summary>
    public static SceneId FindCheapestSpeedUp()
    {
        var first = SceneId.None;
        var firstTime = Timestamp.Maximum;
        foreach (var (key, slot) in InstanceReadonly.slots)
            if (slot is PlayerCitySlotBuilding { stepTime: { IsActive: true } time } && time < firstTime)
                (first, firstTime) = (key, time);
        return first;
    }

    /// <summary>Returns the district or player level that unlocks the first lot for a building. Null if a lot is already unlocked.</summary>
    /// <remarks>If the building has several lots, the lowest district and the lowest level may belong to different ones.</remarks>
    public static Requirement? GetSlotRequirement(CitySlotData data)
    {
        // No district and no player level reaches this number. So if the building has no lot, its requirement is never met.
        const int Unreachable = 99;
        int district = Unreachable;
        int level = Unreachable;
        foreach (var lot in CityData.Instance.GetSlots(data))
        {
            if (InstanceReadonly.IsDistrictUnlocked(lot.DistrictId) && Inventory.InstanceReadonly.level >= lot.requiredLevel)
                return null;
            district = Math.Min(district, lot.DistrictId);
            level = Math.Min(level, lot.requiredLevel);
        }
        return InstanceReadonly.IsDistrictUnlocked(district)
            ? Requirement.Level(level, CompareType.GreaterOrEqual)
            : Requirement.District(district);
    }

    public bool IsDistrictUnlocked(int id) => id <= lastDistrict;

    public bool IsSlotUnlocked(SceneId sceneId) => slots[sceneId] switch
    {
        PlayerCitySlotBuilding building => building.UnlockedAndBuilt,
        { } slot => slot.Unlocked,
        null => false,
    };

    public bool HasSkin(PlayerCitySlot? slot, CitySlotSkinData skin) => slot is { CanWearSkins: true } && slot.skins.Contains(skin.itemId);

    public bool HasSkin(CitySlotInstanceData lot, CitySlotSkinData skin) => HasSkin(slots[lot.sceneId], skin);

    public bool HasSkin(CitySlotSkinData skin) => slots.Values.Any(slot => HasSkin(slot, skin));

    /// <summary>Returns the first lot for a building or decoration, or None.</summary>
    /// <param name="data">The building or decoration.</param>
    /// <param name="districtUnlocked">Whether to leave out lots in locked districts.</param>
    public SceneId GetFirstSceneId(CitySlotData data, bool districtUnlocked) => CityData.Instance.GetSlots(data)
        .FirstOrDefault(lot => !districtUnlocked || IsDistrictUnlocked(lot.DistrictId))?.sceneId ?? SceneId.None;

    /// <summary>Returns the fully upgraded buildings in which the character lives.</summary>
    public List<SceneId> CharacterBuildings(CharacterData character) =>
        [.. FinishedBuildings.Where(lot => lot.characters.Any(character.Equals)).Select(lot => lot.sceneId)];

    /// <summary>The characters who live in fully upgraded buildings, each with those buildings.</summary>
    public OrderedDictionary<CharacterData, List<SceneId>> AvailableCharacters => GroupByCharacter(FinishedBuildings);

    public OrderedDictionary<CharacterData, List<SceneId>> CharactersInOpenedDistricts =>
        GroupByCharacter(UnlockedLots.OfType<CityBuildingInstanceData>());

    IEnumerable<CityBuildingInstanceData> FinishedBuildings => CityData.Instance.AllSlots.OfType<CityBuildingInstanceData>()
        .Where(lot => slots[lot.sceneId] is PlayerCitySlotBuilding { CanUpgrade: false, UnlockedAndBuilt: true });

    public void CalculateDeficit(Dictionary<DeficitSourceType, ItemStackCollection> deficit)
    {
        // Other modules may have added prices to the same collections. They are structs, so they must be stored again afterwards.
        var houses = deficit.GetValueOrDefault(DeficitSourceType.Houses);
        var infrastructure = deficit.GetValueOrDefault(DeficitSourceType.Infrastructure);
        var districts = deficit.GetValueOrDefault(DeficitSourceType.Slots);

        foreach (var building in slots.Values.OfType<PlayerCitySlotBuilding>())
        {
            if (building.BuildInProgress || building.LevelData is not { } next || !IsWithinReach(building))
                continue;
            if (next.population != 0)
                houses.Add(next.cost);
            else
                infrastructure.Add(next.cost);
        }
        districts.Add(CityData.Instance.districts.At(lastDistrict + 1).ToVariant()?.cost);

        deficit[DeficitSourceType.Houses] = houses;
        deficit[DeficitSourceType.Infrastructure] = infrastructure;
        deficit[DeficitSourceType.Slots] = districts;
    }

    /// <summary>Returns whether the player can reach the next level of a building without a higher player level.</summary>
    static bool IsWithinReach(PlayerCitySlotBuilding building)
    {
        var missing = building.GetRequirement();
        if (missing?.GetRequirementByType(Requirement.Type.Level) is not null)
            return false;
        return missing?.GetRequirementByType(Requirement.Type.Prosperity) is not { } prosperity
            || prosperity.value <= ItemsMap.Instance.CurrentMaxProsperity;
    }

    static OrderedDictionary<CharacterData, List<SceneId>> GroupByCharacter(IEnumerable<CityBuildingInstanceData> lots)
    {
        var buildings = new OrderedDictionary<CharacterData, List<SceneId>>(GameItemComparer.Default);
        foreach (var lot in lots)
            foreach (var character in lot.characters)
                buildings.AddToList(character, lot.sceneId);
        return buildings;
    }
}
