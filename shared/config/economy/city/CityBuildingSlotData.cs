namespace Corvane;

/// <summary>A city building with levels.</summary>
public class CityBuildingSlotData : CitySlotData
{
    public CityBuildingType buildingType;

    /// <summary>Has no screen of its own.</summary>
    public bool screenless;

    /// <summary>Stands around the building while it is being built.</summary>
    public EntityWallInstanceData wall = new();

    [KeyGeneration("[type].[name]_Unlock")]
    public Lkey unlockDesc = new();

    public CharacterData? unlockCharacter;
    public AssetReferenceSprite unlockImage = new();

    /// <summary>The first entry describes level 1.</summary>
    public CityBuildingSlotLevelData[] levels = [];
}
