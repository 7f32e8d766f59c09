namespace Corvane;

/// <summary>A chest that the player has received but not opened yet.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class PendingChestData
{
    public DropTable? chest;

    /// <summary>The place in the game where the player received the chest.</summary>
    public LocationType location;
}
