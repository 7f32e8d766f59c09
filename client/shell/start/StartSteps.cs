namespace Corvane.Shell;

/// <summary>Registers an action that runs once per process, before the first start of the game.</summary>
public sealed record LaunchStep(Action Run) : IFeaturePart;

/// <summary>Registers an action that runs at each start of the game, when the profile is loaded but the world isn't yet. A reconnect doesn't run it.</summary>
/// <param name="Order">The position among all login steps. The step with the lowest number runs first.</param>
/// <param name="Run">The action. The next step waits until it has completed.</param>
public sealed record LoginStep(int Order, Func<Task> Run) : IOrderedPart
{
    public LoginStep(int order, Action run) : this(order, () =>
    {
        run();
        return Task.CompletedTask;
    })
    { }
}

/// <summary>Registers a screen that is created while the game loads, because players open it often.</summary>
public sealed record PreloadedScreen(Type Type) : IFeaturePart;
