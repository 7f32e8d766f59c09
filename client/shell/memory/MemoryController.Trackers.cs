using Corvane.Gui;

namespace Corvane.Shell;

// Records how often and when the player uses each screen, to find those that can be unloaded.
public static partial class MemoryController
{
    static readonly PerRun<Dictionary<UIScreen, SceneMemoryTracker>> trackers = new(() => []);

    /// <summary>How often and when a screen was used.</summary>
    /// <param name="closeTime">When the screen was closed, or <see cref="Timestamp.Null"/> while it is open.</param>
    public readonly record struct SceneMemoryTracker(int counter, Timestamp lastUse, Timestamp closeTime);

    /// <summary>Notes that a screen was opened. Ignores screens that must never be unloaded.</summary>
    static void TrackSceneUse(UIScreen screen)
    {
        if (screen.Releasable)
            trackers.Value[screen] = new(trackers.Value.GetValueOrDefault(screen).counter + 1, Timestamp.Now, Timestamp.Null);
    }

    static void TrackSceneClose(UIScreen screen)
    {
        if (trackers.Value.TryGetValue(screen, out var tracker))
            trackers.Value[screen] = tracker with { closeTime = Timestamp.Now };
    }

    static void UntrackScene(UIScreen screen) => trackers.Value.Remove(screen);

    /// <summary>Returns the screens that have been closed since a certain time, the least used first.</summary>
    static UIScreen[] FindUnused(Timestamp since) =>
        [.. trackers.Value.Where(entry => !entry.Value.closeTime.IsNull && entry.Value.closeTime < since)
            .OrderBy(entry => entry.Value.counter).ThenBy(entry => entry.Value.lastUse).Select(entry => entry.Key)];
}
