namespace Corvane.Shell;

/// <summary>Registers a screen that opens automatically when there is a reason, such as a new level.</summary>
/// <param name="Order">The priority. The screen with the lowest number opens first. When the game starts, event results and offers come first.</param>
/// <param name="TryShow">Opens the screen if there is a reason. Returns a task that completes when the screen has closed, or null if it didn't open.
/// If the task fails, the other screens wait for the next call of <see cref="AutoScreenSystem.TryShowScreens"/>.</param>
public sealed record AutoScreen(int Order, Func<Task?> TryShow) : IOrderedPart
{
    /// <summary>Whether the screen may open above other screens. Otherwise it waits until only the main screen is open.</summary>
    public bool OverScreens { get; init; }

    /// <summary>Whether the screen may open at the end of a tutorial, before its reward. Must be false for scenarios, which wait for tutorials.</summary>
    public bool DuringTutorials { get; init; }

    /// <summary>Whether the screen takes much attention, such as a scenario. Screens with <see cref="CanWait"/> usually don't open right after it.</summary>
    public bool IsDemanding { get; init; }

    /// <summary>Whether the screen isn't urgent, such as an offer. It usually doesn't open right after a screen with <see cref="IsDemanding"/>.</summary>
    public bool CanWait { get; init; }
}

/// <summary>Registers a tutorial that starts automatically when no screen is waiting to be shown.</summary>
/// <param name="Order">The position among all tutorials. The one with the lowest number is tried first.</param>
public sealed record AutoTutorial(int Order, Func<Task> TryStart) : IOrderedPart
{
    /// <summary>Whether the tutorial starts on other maps, such as those of expeditions, instead of on the farm.</summary>
    public bool IsAway { get; init; }
}
