namespace Corvane;

/// <summary>A chest that waits in the wallet to be opened.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class PendingChestData
{
    public DropTable? chest;

    /// <summary>Where it was won.</summary>
    public LocationType location;
}
