namespace Corvane;

/// <summary>A part of the town whose lots are unlocked together.</summary>
public class CityDistrictData : GameItem, IHasPrerequisites
{
    /// <summary>Whether the district can't be unlocked yet in this version of the game.</summary>
    public bool locked;

    public ItemStack[] cost = [];
    public BasicPrerequisites prerequisites = new();

    [KeyGeneration("[type].[name]_Unlock")]
    public Lkey unlockDesc = new();

    public CharacterData? unlockCharacter;

    /// <summary>The buildings that are shown on the screen on which the player unlocks the district.</summary>
    public CityBuildingSlotData[] unlockBuildings = [];

    /// <summary>The scenario that is played when the player unlocks the district. It usually shows only a part of the district.</summary>
    public ScenarioData? unlockScenario;

    /// <summary>The index of the district in the order of unlocking.</summary>
    public int Id => CityData.Instance.GetDistrictId(this);

    public IEnumerable<CitySlotInstanceData> Slots => CityData.Instance.GetSlots(this);

    public Requirement? GetRequirement() => prerequisites.GetRequirement();
}
