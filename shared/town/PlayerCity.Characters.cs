namespace Corvane.Modules;

// The characters who live in the town, and their buildings.
public sealed partial class PlayerCity
{
    /// <summary>Returns the fully upgraded buildings in which the character lives.</summary>
    public List<SceneId> CharacterBuildings(CharacterData character) =>
        [.. FinishedBuildings.Where(lot => lot.characters.Any(character.Equals)).Select(lot => lot.sceneId)];

    /// <summary>The characters who live in fully upgraded buildings, each with those buildings.</summary>
    /// <remarks>In the streets, people appear earlier: as soon as their building is built.</remarks>
    public OrderedDictionary<CharacterData, List<SceneId>> AvailableCharacters => GroupByCharacter(FinishedBuildings);

    public OrderedDictionary<CharacterData, List<SceneId>> CharactersInOpenedDistricts =>
        GroupByCharacter(UnlockedLots.OfType<CityBuildingInstanceData>());

    IEnumerable<CityBuildingInstanceData> FinishedBuildings => CityData.Instance.AllSlots.OfType<CityBuildingInstanceData>()
        .Where(lot => slots[lot.sceneId] is PlayerCitySlotBuilding { CanUpgrade: false, UnlockedAndBuilt: true });

    static OrderedDictionary<CharacterData, List<SceneId>> GroupByCharacter(IEnumerable<CityBuildingInstanceData> lots)
    {
        var buildings = new OrderedDictionary<CharacterData, List<SceneId>>(GameItemComparer.Default);
        foreach (var lot in lots)
            foreach (var character in lot.characters)
                buildings.AddToList(character, lot.sceneId);
        return buildings;
    }
}
