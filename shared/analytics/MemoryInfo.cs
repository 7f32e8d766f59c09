namespace Corvane;

/// <summary>The memory of the client and its device at a certain moment, in MiB.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public struct MemoryInfo
{
    /// <summary>The memory that the client has reserved for the heap, but doesn't use yet.</summary>
    public float unusedReservedMemory;

    /// <summary>The size of the heap, which contains all managed objects.</summary>
    public float currentReceivedMemory;

    /// <summary>The free physical memory of the device.</summary>
    public float unusedSystemMemory;

    static Measurement? s_latest;

    /// <summary>Returns the memory use at the last garbage collection.</summary>
    /// <remarks>The result is kept until the next collection, because measuring allocates memory, and the client asks often.</remarks>
    public static MemoryInfo GetLatest()
    {
        int collections = GC.CollectionCount(0);
        if (s_latest is not { } latest || latest.Collections != collections)
            s_latest = latest = new(collections, Measure());
        return latest.Memory;
    }

    public override readonly string ToString() => Serialization.SerializeToString(this, indent: true);

    static MemoryInfo Measure()
    {
        var memory = GC.GetGCMemoryInfo();
        return new()
        {
            unusedReservedMemory = ToMiB(memory.TotalCommittedBytes - memory.HeapSizeBytes),
            currentReceivedMemory = ToMiB(memory.HeapSizeBytes),
            unusedSystemMemory = ToMiB(memory.TotalAvailableMemoryBytes - memory.MemoryLoadBytes),
        };

        static float ToMiB(long bytes) => MathF.Round(bytes / (float)(1 << 20));
    }

    /// <param name="Collections">The number of garbage collections before the measurement.</param>
    sealed record Measurement(int Collections, MemoryInfo Memory);
}
