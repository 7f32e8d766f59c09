using Corvane.Gui;

namespace Corvane;

/// <summary>Remembers which screens are used how often, to know which to give up first when the memory gets short.</summary>
public static class MemoryController
{
    static readonly Dictionary<UIScreen, SceneMemoryTracker> s_trackers = [];
    static MemoryInfo s_memory;
    static int s_memoryAfter = -1;

    /// <param name="counter">How often it was opened.</param>
    /// <param name="lastUse">When it was opened.</param>
    /// <param name="closeTime">When it was closed; none while it is open.</param>
    public readonly record struct SceneMemoryTracker(int counter, Timestamp lastUse, Timestamp closeTime);

    /// <summary>In MiB, as it was after the last collection: asking for it costs memory, too.</summary>
    public static MemoryInfo GetMemoryInfo()
    {
        int collections = GC.CollectionCount(0);
        if (s_memoryAfter == collections)
            return s_memory;
        s_memoryAfter = collections;
        var memory = GC.GetGCMemoryInfo();
        return s_memory = new()
        {
            currentReceivedMemory = ToMiB(memory.HeapSizeBytes),
            unusedReservedMemory = ToMiB(memory.TotalCommittedBytes - memory.HeapSizeBytes),
            unusedSystemMemory = ToMiB(memory.TotalAvailableMemoryBytes - memory.MemoryLoadBytes),
        };

        static float ToMiB(long bytes) => MathF.Round(bytes / (1024f * 1024));
    }

    public static IReadOnlyDictionary<UIScreen, SceneMemoryTracker> Trackers => s_trackers;

    public static void TrackSceneUse(UIScreen screen)
    {
        if (screen.Releasable)
            s_trackers[screen] = new(s_trackers.GetValueOrDefault(screen).counter + 1, Timestamp.Now, Timestamp.Null);
    }

    public static void TrackSceneClose(UIScreen screen)
    {
        if (s_trackers.TryGetValue(screen, out var tracker))
            s_trackers[screen] = tracker with { closeTime = Timestamp.Now };
    }

    public static void UntrackScene(UIScreen screen) => s_trackers.Remove(screen);

    /// <summary>For a restart of the game: the screens are gone.</summary>
    public static void Clear() => s_trackers.Clear();
}
