namespace Corvane;

/// <summary>Who asks for an order.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class OrderCharacter
{
    public ItemId id;

    /// <summary>The city building from which the character comes.</summary>
    public SceneId building;
}
