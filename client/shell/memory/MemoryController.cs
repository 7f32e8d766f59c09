using Corvane.Gui;
using Corvane.Story;
using System.Diagnostics;

namespace Corvane.Shell;

/// <summary>Looks at the memory now and then. When it gets short, the screens go that have been closed for a while, least used first.</summary>
public static class MemoryController
{
    internal const int MiB = 1 << 20;

    static readonly PerRun<Dictionary<UIScreen, SceneMemoryTracker>> Trackers = new(() => []);

    /// <summary>Each check that goes on takes a token; a newer one ends it.</summary>
    static readonly InterruptibleProcess checkingProcess = new();

    /// <summary>Null before the first check of a run.</summary>
    static InterruptibleProcess.Token? currentToken;

    static bool useCheatMemory;
    static MemoryInfo s_memory;
    static int s_memoryAfter = -1;

    /// <param name="counter">How often it was opened.</param>
    /// <param name="lastUse">When it was opened.</param>
    /// <param name="closeTime">When it was closed; null while it is open.</param>
    public readonly record struct SceneMemoryTracker(int counter, Timestamp lastUse, Timestamp closeTime);

    /// <summary>What the process takes of the device's memory, in MB.</summary>
    public static float AllocatedMemory => Environment.WorkingSet / (float)MiB;

    /// <summary>What it may take without asking for more, in MB.</summary>
    public static float ReservedMemory
    {
        get
        {
            using var process = Process.GetCurrentProcess();
            return process.PrivateMemorySize64 / (float)MiB;
        }
    }

    public static int MemoryThreshold => useCheatMemory ? cheatMemoryThreshold : MemoryConfig.instance?.memoryThreshold ?? 0;

    /// <summary>Developers try out what a smaller device would do.</summary>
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

    /// <summary>In MB.</summary>
    public static int cheatMemoryThreshold { get; set; }

    /// <summary>In MB, as it was after the last collection: asking for it costs memory, too.</summary>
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

    /// <summary>For each start of the game.</summary>
    public static void Init()
    {
        GameRun.Current.Own(VornSchedule.Instance.OnPause.Follow(OnPause));
        GameRun.Current.Own(StopChecking);
        EventManager.Instance.AddHandler<ScreenController.ScreenOpen>(opened => TrackSceneUse(opened.screen));
        EventManager.Instance.AddHandler<ScreenController.ScreenClose>(closed => TrackSceneClose(closed.screen));
        EventManager.Instance.AddHandler<ScreenController.ScreenUnload>(unloaded => UntrackScene(unloaded.screen));
        StartMemoryChecking().Forget();
    }

    /// <summary>Goes on until the game is minimised or restarts.</summary>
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
            // A tutorial may be about to lead the player to any of them.
            if (!token.interrupted && !TutorialSystem.active && AllocatedMemory >= MemoryThreshold)
                await UnloadScreens(config, token);
        }
    }

    /// <summary>Only screens that may be given up are tracked.</summary>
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
            // Its pictures must go before the memory is measured.
            UIPrefabRenderManager.Instance.GarbageCollect();
            // On a worker, so that no frame waits for it.
            await Task.Run(GC.Collect);
            if (token.interrupted || AllocatedMemory < MemoryThreshold)
                break;
        }
        Log.Info($"End unload resources: memory {AllocatedMemory:0} threshold {MemoryThreshold}");
    }
}
