namespace Corvane;

/// <summary>Something that stands on the farm.</summary>
[SharedSerializable]
public class PlayerEntity
{
    /// <summary>The entity's configuration, which also names its class.</summary>
    public ItemId id { get; internal set; }

    public float x { get; internal set; }

    public float y { get; internal set; }

    /// <summary>Flipped.</summary>
    public bool d { get; internal set; }
}
