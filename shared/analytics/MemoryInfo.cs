namespace Corvane;

/// <summary>The device's memory at a moment.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public struct MemoryInfo
{
    public float unusedReservedMemory;
    public float currentReceivedMemory;
    public float unusedSystemMemory;

    public override readonly string ToString() => Serialization.SerializeToString(this, indent: true);
}
