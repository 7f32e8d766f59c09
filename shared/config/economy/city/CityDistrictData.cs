namespace Corvane;

/// <summary>A part of the city that opens as a whole.</summary>
public class CityDistrictData : GameItem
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
}
