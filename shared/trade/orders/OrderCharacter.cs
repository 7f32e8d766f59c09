namespace Corvane;

/// <summary>The character who places an order.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class OrderCharacter
{
    public ItemId id;

    /// <summary>The town building from which the order comes.</summary>
    public SceneId building;

    /// <summary>The index of the line that the character says with the order.</summary>
    public int message;

    /// <summary>The character's record. Null if it no longer exists.</summary>
    public CharacterData? Data => GameData.As<CharacterData>(id);
}
