namespace Corvane;

/// <summary>Who asks for an order.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class OrderCharacter
{
    public ItemId id;

    /// <summary>The city building from which the character comes.</summary>
    public SceneId building;

    /// <summary>Which of their lines comes with it.</summary>
    public int message;

    /// <summary>None when the configuration no longer has the character.</summary>
    public CharacterData? Data => GameData.As<CharacterData>(id);
}
