namespace Corvane;

/// <summary>Something that stands on the farm.</summary>
[SharedSerializable, InitializeType]
public class PlayerEntity
{
    // An entity whose configuration is gone still has a place.
    static PlayerEntity() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<PlayerEntity, ItemId>("id",
            id => GameData.As<PlayerEntityData>(id)?.objectType ?? typeof(PlayerEntity)));

    /// <summary>The entity's configuration, which also names its class.</summary>
    public ItemId id { get; internal set; }

    public float x { get; internal set; }

    public float y { get; internal set; }

    /// <summary>Flipped.</summary>
    public bool d { get; internal set; }

    public PlayerEntityData? data => GameData.As<PlayerEntityData>(id);

    /// <summary>Called once, when the entity was placed.</summary>
    public virtual void Spawn(SceneId sceneId, EntityPerInstanceData? instanceData, bool spawnBuilt) { }
}
