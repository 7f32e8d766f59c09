namespace Corvane;

/// <summary>One feed mill.</summary>
[SharedSerializable]
public sealed class ManufactureEntity
{
    public ItemId id { get; internal set; }

    /// <summary>Points loaded that don't make a portion yet.</summary>
    public int fill { get; internal set; }

    public StorageSlot[] storage { get; internal set; } = [];
}
