namespace Corvane;

/// <summary>The memory of the client and its device at a certain moment, in MiB.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public struct MemoryInfo
{
    public float unusedReservedMemory;
    public float currentReceivedMemory;
    public float unusedSystemMemory;

    public override readonly string ToString() => Serialization.SerializeToString(this, indent: true);
}
