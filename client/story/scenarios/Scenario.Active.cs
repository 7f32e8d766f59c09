using Corvane.Gui;

namespace Corvane.Story;

// Starts scenarios, and knows which are playing. The player can skip those with black bars, which block everything else.
public sealed partial class Scenario
{
    static readonly PerRun<Dictionary<ScenarioData, Scenario>> ScenarioByData = new(() => new(GameItemComparer.Default));

    /// <summary>The scenarios that are playing or waiting to start.</summary>
    public static IReadOnlyCollection<ScenarioData> Active => ScenarioByData.Value.Keys;

    /// <summary>Whether a scenario is playing that shows black bars and blocks the player's input.</summary>
    public static bool IsLetterboxActive => ScenarioByData.Value.Values.Any(scenario => scenario.HasLetterbox);

    bool HasLetterbox => IsActive && Data.letterbox;

    public static Scenario? Get(ScenarioData data) => ScenarioByData.Value.GetValueOrDefault(data);

    /// <summary>Plays a scenario and waits for its end. Does nothing without <paramref name="data"/>.</summary>
    /// <param name="lockInstance">A tutorial lock that the caller holds, and for which the scenario doesn't wait.</param>
    public static async Task Start(ScenarioData? data, IScenarioObserver? observer = null, TutorialSystem.LockInstance? lockInstance = null)
    {
        if (data is null)
            return;
        var playing = ScenarioByData.Value;
        if (playing.ContainsKey(data))
            throw new InvalidOperationException($"Scenario {data} already in progress");
        var scenario = playing[data] = new Scenario(data, observer);
        using var end = new Finally(() => playing.Remove(data));
        await scenario.Start(lockInstance);
    }

    /// <summary>Waits until a scenario can start, and then locks tutorials. The caller must dispose the lock after the scenario.</summary>
    /// <returns>The lock for <see cref="Start(ScenarioData, IScenarioObserver, TutorialSystem.LockInstance)"/>. Null without <paramref name="data"/>.</returns>
    public static async Task<TutorialSystem.LockInstance?> WaitForTurn(ScenarioData? data)
    {
        if (data is null)
            return null;
        var run = GameRun.Current;
        // This also waits for other scenarios that have locked tutorials.
        await TutorialSystem.WaitInactive(excluded: null);
        // A restart of the game ends the wait, too.
        return run.IsOver ? throw new ClearTutorialException() : TutorialSystem.Lock();
    }

    /// <summary>Skips the scenario that is playing between black bars. Other scenarios continue.</summary>
    public static void Skip()
    {
        foreach (var scenario in ScenarioByData.Value.Values)
            if (scenario.HasLetterbox)
                scenario._graph.Skip();
    }

    /// <summary>Skips the current scenario when the player presses the back key.</summary>
    /// <returns>Whether a scenario is playing between black bars, so that the key must do nothing else.</returns>
    public static bool TryHandleBack()
    {
        bool isPlaying = IsLetterboxActive;
        // While screens are locked, one may still be closing. The key press was probably meant for that screen, so don't skip.
        if (!ScreenController.Instance.Locked)
            Skip();
        return isPlaying;
    }
}
