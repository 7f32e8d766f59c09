namespace Corvane;

/// <summary>A part of the town whose lots are unlocked together. Players buy one district after another.</summary>
/// <remarks><see cref="Modules.PlayerCity.IsDistrictUnlocked"/> tells whether the player has unlocked a district.</remarks>
public class CityDistrictData : GameItem, IHasPrerequisites
{
    /// <summary>Whether the district can't be unlocked yet in this version of the game.</summary>
    /// <remarks>Only the client checks this.</remarks>
    public bool locked;

    /// <summary>The price for unlocking the district.</summary>
    public ItemStack[] cost = [];

    /// <summary>The player level and the population that are required to unlock the district.</summary>
    public BasicPrerequisites prerequisites = new();

    // What the player sees on the screen with the price, and after paying it.

    /// <summary>The words with which the <see cref="unlockCharacter"/> recommends the district.</summary>
    [KeyGeneration("[type].[name]_Unlock")]
    public Lkey unlockDesc = new();

    /// <summary>The character who recommends the district, or null.</summary>
    public CharacterData? unlockCharacter;

    /// <summary>The buildings that are shown on the screen on which the player unlocks the district.</summary>
    public CityBuildingSlotData[] unlockBuildings = [];

    /// <summary>The scenario that is played when the player has unlocked the district. It usually shows only a part of the district.</summary>
    public ScenarioData? unlockScenario;

    /// <summary>The index of the district in the order of unlocking.</summary>
    public int Id => CityData.Instance.GetDistrictId(this);

    public IEnumerable<CitySlotInstanceData> Slots => CityData.Instance.GetSlots(this);

    /// <summary>Returns which of the <see cref="prerequisites"/> the player doesn't meet yet, or null if all are met.</summary>
    public Requirement? GetRequirement() => prerequisites.GetRequirement();
}
