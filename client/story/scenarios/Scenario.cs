namespace Corvane.Story;

/// <summary>A scene that plays in the world. None exist yet.</summary>
public class Scenario
{
    /// <summary>It has begun or ended.</summary>
    public readonly record struct Changed(Scenario scenario) : EventManager.IEvent;

    public bool IsActive { get; protected set; }

    /// <returns>Ends with the scene: at once, as long as none can be played.</returns>
    public static Task Start(ScenarioData? data) => Task.CompletedTask;

    /// <summary>Skips the one that plays, if it may be skipped.</summary>
    /// <returns>Whether there was one.</returns>
    public static bool TryHandleBack() => false;
}
