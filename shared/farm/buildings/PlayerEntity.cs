namespace Corvane;

/// <summary>An object that the player has placed on the farm or, if it is a <see cref="PlayerCityEntity"/>, in the town.</summary>
[SharedSerializable, InitializeType]
public class PlayerEntity
{
    // The record determines the class of a stored object. If the record no longer exists, the object is read as a PlayerEntity.
    static PlayerEntity() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<PlayerEntity, ItemId>("id",
            id => GameData.As<PlayerEntityData>(id)?.objectType ?? typeof(PlayerEntity)));

    /// <summary>The id of the object's record, which also determines the object's class.</summary>
    public ItemId id { get; internal set; }

    public float x { get; internal set; }

    public float y { get; internal set; }

    /// <summary>Whether the object is flipped.</summary>
    public bool d { get; internal set; }

    public PlayerEntityData? data => GameData.As<PlayerEntityData>(id);

    /// <summary>Initializes the object after it was placed.</summary>
    public virtual void Spawn(SceneId sceneId, EntityPerInstanceData? instanceData, bool spawnBuilt) { }
}
