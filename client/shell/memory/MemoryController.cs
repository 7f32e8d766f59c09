using System.Diagnostics;
using Corvane.Gui;
using Corvane.Story;

namespace Corvane.Shell;

/// <summary>Checks the memory use regularly. If it is too high, unloads screens that have been closed for a while, the least used first.</summary>
public static class MemoryController
{
    internal const int MiB = 1 << 20;

    static readonly PerRun<Dictionary<UIScreen, SceneMemoryTracker>> Trackers = new(() => []);

    /// <summary>Provides a token for each loop of memory checks. A newer token ends the previous loop.</summary>
    static readonly InterruptibleProcess checkingProcess = new();

    /// <summary>The token of the current loop of memory checks, or null before the first one of a run.</summary>
    static InterruptibleProcess.Token? currentToken;

    static bool useCheatMemory;
    static MemoryInfo s_memory;
    static int s_memoryAfter = -1;

    /// <summary>How often and when a screen was used.</summary>
    /// <param name="closeTime">When the screen was closed, or <see cref="Timestamp.Null"/> while it is open.</param>
    public readonly record struct SceneMemoryTracker(int counter, Timestamp lastUse, Timestamp closeTime);

    /// <summary>The physical memory that the process uses, in MiB.</summary>
    public static float AllocatedMemory => Environment.WorkingSet / (float)MiB;

    /// <summary>The memory that the operating system has reserved for the process, in MiB.</summary>
    public static float ReservedMemory
    {
        get
        {
            using var process = Process.GetCurrentProcess();
            return process.PrivateMemorySize64 / (float)MiB;
        }
    }

    public static int MemoryThreshold => useCheatMemory ? cheatMemoryThreshold : MemoryConfig.instance?.memoryThreshold ?? 0;

    /// <summary>Whether <see cref="cheatMemoryThreshold"/> replaces the configured threshold. Developers use it to simulate devices with less memory.</summary>
    public static bool UseCheatMemory
    {
        get => useCheatMemory;
        set
        {
            useCheatMemory = value;
            if (value && currentToken is not { interrupted: false })
                StartMemoryChecking().Forget();
        }
    }

    /// <summary>The memory use at which screens are unloaded while <see cref="UseCheatMemory"/> is true, in MiB.</summary>
    public static int cheatMemoryThreshold { get; set; }

    /// <summary>Returns the memory use after the last garbage collection. The result is cached until the next one, because reading it allocates.</summary>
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
    }

    /// <summary>Starts to track screens and to check the memory. Called at each start of the game.</summary>
    public static void Init()
    {
        GameRun.Current.Own(VornSchedule.Instance.OnPause.Follow(OnPause));
        GameRun.Current.Own(StopChecking);
        EventManager.Instance.AddHandler<ScreenController.ScreenOpen>(opened => TrackSceneUse(opened.screen));
        EventManager.Instance.AddHandler<ScreenController.ScreenClose>(closed => TrackSceneClose(closed.screen));
        EventManager.Instance.AddHandler<ScreenController.ScreenUnload>(unloaded => UntrackScene(unloaded.screen));
        StartMemoryChecking().Forget();
    }

    /// <summary>Checks the memory regularly, until the game is minimised or restarts.</summary>
    static async Task StartMemoryChecking()
    {
        if (MemoryThreshold < 1)
            return;
        var token = checkingProcess.New();
        currentToken = token;
        var config = MemoryConfig.instance ?? new();
        while (!token.interrupted)
        {
            await config.checkingDelay;
            // During a tutorial, no screen is unloaded, because the tutorial may need it.
            if (!token.interrupted && !TutorialSystem.active && AllocatedMemory >= MemoryThreshold)
                await UnloadScreens(config, token);
        }
    }

    /// <summary>Notes that a screen was opened. Ignores screens that must never be unloaded.</summary>
    static void TrackSceneUse(UIScreen screen)
    {
        if (screen.Releasable)
            Trackers.Value[screen] = new(Trackers.Value.GetValueOrDefault(screen).counter + 1, Timestamp.Now, Timestamp.Null);
    }

    static void TrackSceneClose(UIScreen screen)
    {
        if (Trackers.Value.TryGetValue(screen, out var tracker))
            Trackers.Value[screen] = tracker with { closeTime = Timestamp.Now };
    }

    static void UntrackScene(UIScreen screen) => Trackers.Value.Remove(screen);

    static void StopChecking()
    {
        checkingProcess.New();
        currentToken = null;
        useCheatMemory = false;
    }

    static float ToMiB(long bytes) => MathF.Round(bytes / (float)MiB);

    static void OnPause(bool paused)
    {
        if (currentToken == null)
            return;
        if (paused)
            checkingProcess.New();
        else
            StartMemoryChecking().Forget();
    }

    static async Task UnloadScreens(MemoryConfig config, InterruptibleProcess.Token token)
    {
        Log.Info($"Start unload resources: memory {AllocatedMemory:0} threshold {MemoryThreshold}");
        var latest = Timestamp.Now - config.afterCloseDelay;
        var candidates = Trackers.Value.Where(entry => !entry.Value.closeTime.IsNull && entry.Value.closeTime < latest)
            .OrderBy(entry => entry.Value.counter).ThenBy(entry => entry.Value.lastUse).Select(entry => entry.Key).ToArray();
        foreach (var screen in candidates)
        {
            if (!await ScreenController.Instance.TryUnloadScreen(screen.GetType()))
                continue;
            // The pictures of the unloaded screen must be released before the memory is measured.
            UIPrefabRenderManager.Instance.GarbageCollect();
            // Runs on a worker thread, so that the game doesn't stall.
            await Task.Run(GC.Collect);
            if (token.interrupted || AllocatedMemory < MemoryThreshold)
                break;
        }
        Log.Info($"End unload resources: memory {AllocatedMemory:0} threshold {MemoryThreshold}");
    }
}
