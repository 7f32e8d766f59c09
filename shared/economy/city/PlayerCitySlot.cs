namespace Corvane;

/// <summary>What the player has made of one slot of the city.</summary>
[SharedSerializable]
public class PlayerCitySlot
{
    public SceneId sceneId { get; internal set; }

    /// <summary>The slot's configuration, which also names its class.</summary>
    public ItemId sceneData { get; internal set; }

    /// <summary>Old profiles had a single skin here; it is only read.</summary>
    public ItemId skin { get; internal set; }

    /// <summary>The chosen skin of each group; none where a group has its own look.</summary>
    public List<ItemId> skins { get; internal set; } = [];

    /// <summary>Length of the running build, zero when there is none.</summary>
    public Duration buildDuration { get; internal set; }
}
