using Corvane.Gui;

namespace Corvane.Shell;

// Records how often and when the player uses each screen, to find those that can be unloaded. A screen is unloaded together with its scene.
public static partial class MemoryController
{
    /// <summary>The use of all screens that have been open and are still loaded, except those that must never be unloaded.</summary>
    static readonly PerRun<Dictionary<UIScreen, SceneMemoryTracker>> trackers = new(() => []);

    /// <summary>The number of times that a screen was opened, and when it was last opened and closed.</summary>
    /// <param name="closeTime">When the screen was closed, or <see cref="Timestamp.Null"/> while it is open.</param>
    public readonly record struct SceneMemoryTracker(int counter, Timestamp lastUse, Timestamp closeTime);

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
