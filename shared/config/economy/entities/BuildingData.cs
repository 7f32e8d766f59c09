namespace Corvane;

/// <summary>A farm building. The player may own several copies, each with a price and needs of its own.</summary>
public class BuildingData : PlayerEntityData
{
    [KeyGeneration("[type].[name]_Unlock")]
    public Lkey unlockDesc = new();

    public CharacterData? unlockCharacter;

    /// <summary>The shop sells any number of it.</summary>
    public bool isUnlimited;

    /// <summary>The first copy, the second, and so on.</summary>
    public EntityPerInstanceData[] perInstanceData = [];
}
