using Corvane.Gui;
using Corvane.Story;

namespace Corvane.Shell;

/// <summary>Checks the memory use regularly. If it is too high, unloads screens that have been closed for a while, the least used first.</summary>
public static class MemoryController
{
    internal const int MiB = 1 << 20;

    /// <summary>The loop that checks the memory. Only one runs at a time: each start interrupts the previous one.</summary>
    static readonly InterruptibleProcess checkingProcess = new();

    /// <summary>The use of all screens that have been open and are still loaded, except those that must never be unloaded.</summary>
    static readonly PerRun<Dictionary<UIScreen, SceneMemoryTracker>> trackers = new(() => []);

    /// <summary>The token of the latest loop, or null if this run of the game has never started any.</summary>
    static InterruptibleProcess.Token? currentToken;
    static bool useCheatMemory;

    /// <summary>The number of times that a screen was opened, and when it was last opened and closed.</summary>
    /// <param name="closeTime">When the screen was closed, or <see cref="Timestamp.Null"/> while it is open.</param>
    public readonly record struct SceneMemoryTracker(int counter, Timestamp lastUse, Timestamp closeTime);

    /// <summary>The physical memory that the process uses, in MiB.</summary>
    public static float AllocatedMemory => Environment.WorkingSet / (float)MiB;

    /// <summary>The memory that the operating system has reserved for the process, in MiB.</summary>
    public static float ReservedMemory => App.Platform.Device.ReservedMemory / (float)MiB;

    /// <summary>The <see cref="AllocatedMemory"/> at which screens are unloaded, in MiB. Below 1, none is unloaded.</summary>
    public static int MemoryThreshold => useCheatMemory ? cheatMemoryThreshold : MemoryConfig.instance?.memoryThreshold ?? 0;

    /// <summary>Whether <see cref="cheatMemoryThreshold"/> replaces the configured threshold. Developers use it to simulate devices with less memory.</summary>
    public static bool UseCheatMemory
    {
        get => useCheatMemory;
        set
        {
            useCheatMemory = value;
            // The configuration may have no threshold, so that no checks have started yet.
            bool isChecking = currentToken is { interrupted: false };
            if (value && !isChecking)
                StartMemoryChecking().Forget();
        }
    }

    /// <summary>The value of <see cref="MemoryThreshold"/> while <see cref="UseCheatMemory"/> is true.</summary>
    public static int cheatMemoryThreshold { get; set; }

    static bool IsMemoryLow => MemoryThreshold > 0 && AllocatedMemory >= MemoryThreshold;

    /// <inheritdoc cref="MemoryInfo.GetLatest"/>
    public static MemoryInfo GetMemoryInfo() => MemoryInfo.GetLatest();

    /// <summary>Starts to track screens and to check the memory. Called at each start of the game, because a restart removes all event handlers.</summary>
    public static void Init()
    {
        GameRun.Current.Own(VornSchedule.Instance.OnPause.Follow(OnPause));
        GameRun.Current.Own(Clear);
        EventManager.Instance.AddHandler<ScreenController.ScreenOpen>(opened => TrackSceneUse(opened.screen));
        EventManager.Instance.AddHandler<ScreenController.ScreenClose>(closed => TrackSceneClose(closed.screen));
        EventManager.Instance.AddHandler<ScreenController.ScreenUnload>(unloaded => UntrackScene(unloaded.screen));
        StartMemoryChecking().Forget();
    }

    /// <summary>Checks the memory regularly, until the loop is interrupted. Does nothing if there is no threshold.</summary>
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
            if (!token.interrupted && !TutorialSystem.active && IsMemoryLow)
                await UnloadScreens(config, token);
        }
    }

    /// <summary>Stops the checks while the game is minimised. Does nothing if they have never started.</summary>
    static void OnPause(bool paused)
    {
        if (paused)
            checkingProcess.Interrupt();
        else if (currentToken != null)
            StartMemoryChecking().Forget();
    }

    static void Clear()
    {
        checkingProcess.Interrupt();
        currentToken = null;
        useCheatMemory = false;
    }

    /// <summary>Unloads unused screens, one after the other, until the memory use is low enough or the loop is interrupted.</summary>
    static async Task UnloadScreens(MemoryConfig config, InterruptibleProcess.Token token)
    {
        Log.Info($"Start unload resources: memory {AllocatedMemory:0} threshold {MemoryThreshold}");
        foreach (var screen in FindUnused(Timestamp.Now - config.afterCloseDelay))
        {
            bool wasUnloaded = await ScreenController.Instance.TryUnloadScreen(screen.GetType());
            if (!wasUnloaded)
                continue;
            // The pictures of the unloaded screen must be released before the memory is measured.
            UIPrefabRenderManager.Instance.GarbageCollect();
            // Runs on a worker thread, so that the game doesn't stall.
            await Task.Run(GC.Collect);
            if (token.interrupted || !IsMemoryLow)
                break;
        }
        Log.Info($"End unload resources: memory {AllocatedMemory:0} threshold {MemoryThreshold}");
    }

    static void TrackSceneUse(UIScreen screen)
    {
        if (screen.Releasable)
            trackers.Value[screen] = new(trackers.Value.GetValueOrDefault(screen).counter + 1, lastUse: Timestamp.Now, closeTime: Timestamp.Null);
    }

    static void TrackSceneClose(UIScreen screen)
    {
        if (trackers.Value.TryGetValue(screen, out var tracker))
            trackers.Value[screen] = tracker with { closeTime = Timestamp.Now };
    }

    static void UntrackScene(UIScreen screen) => trackers.Value.Remove(screen);

    /// <summary>Returns the screens that were closed before a certain time and haven't been opened again, the least used first.</summary>
    static UIScreen[] FindUnused(Timestamp closedBefore)
    {
        var unused = trackers.Value.Where(entry => !entry.Value.closeTime.IsNull && entry.Value.closeTime < closedBefore);
        return [.. unused.OrderBy(entry => entry.Value.counter).ThenBy(entry => entry.Value.lastUse).Select(entry => entry.Key)];
    }
}
