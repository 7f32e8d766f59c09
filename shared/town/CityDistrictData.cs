namespace Corvane;

/// <summary>A part of the city that opens as a whole.</summary>
public class CityDistrictData : GameItem, IHasPrerequisites
{
    /// <summary>Not offered yet.</summary>
    public bool locked;

    public ItemStack[] cost = [];
    public BasicPrerequisites prerequisites = new();

    [KeyGeneration("[type].[name]_Unlock")]
    public Lkey unlockDesc = new();

    public CharacterData? unlockCharacter;

    /// <summary>Announced on the unlock screen.</summary>
    public CityBuildingSlotData[] unlockBuildings = [];

    public ScenarioData? unlockScenario;

    /// <summary>Its position in the order of unlocking.</summary>
    public int Id => CityData.Instance.GetDistrictId(this);

    public IEnumerable<CitySlotInstanceData> Slots => CityData.Instance.GetSlots(this);

    public Requirement? GetRequirement() => prerequisites.GetRequirement();
}
