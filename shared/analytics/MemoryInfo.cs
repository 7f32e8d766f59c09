namespace Corvane;

/// <summary>The memory of the client and its device at a certain moment, in MiB.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public struct MemoryInfo
{
    public float unusedReservedMemory;
    public float currentReceivedMemory;
    public float unusedSystemMemory;

    static MemoryInfo s_latest;
    static int s_collections = -1;

    /// <summary>Returns the memory use after the last garbage collection. The result is cached until the next one, because reading it allocates.</summary>
    public static MemoryInfo Measure()
    {
        int collections = GC.CollectionCount(0);
        if (collections == s_collections)
            return s_latest;
        s_collections = collections;
        var memory = GC.GetGCMemoryInfo();
        s_latest.currentReceivedMemory = ToMiB(memory.HeapSizeBytes);
        s_latest.unusedReservedMemory = ToMiB(memory.TotalCommittedBytes - memory.HeapSizeBytes);
        s_latest.unusedSystemMemory = ToMiB(memory.TotalAvailableMemoryBytes - memory.MemoryLoadBytes);
        return s_latest;

        static float ToMiB(long bytes) => MathF.Round(bytes / (float)(1 << 20));
    }

    public override readonly string ToString() => Serialization.SerializeToString(this, indent: true);
}
