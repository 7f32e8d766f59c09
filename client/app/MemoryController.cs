using Corvane.Gui;

namespace Corvane;

/// <summary>Remembers which screens are used how often, to know which to give up first when the memory gets short.</summary>
public static class MemoryController
{
    static readonly Dictionary<UIScreen, SceneMemoryTracker> s_trackers = [];

    /// <param name="counter">How often it was opened.</param>
    /// <param name="lastUse">When it was opened.</param>
    /// <param name="closeTime">When it was closed; none while it is open.</param>
    public readonly record struct SceneMemoryTracker(int counter, Timestamp lastUse, Timestamp closeTime);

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
