namespace Corvane.Shell;

/// <summary>What a feature does once in a process, before the first start of the game.</summary>
public sealed record LaunchStep(Action Run) : IFeaturePart;

/// <summary>What a feature does after each login, when the player's profile is there and the world isn't yet.</summary>
/// <param name="Order">The lowest comes first.</param>
/// <param name="Run">The next one waits for it.</param>
public sealed record LoginStep(int Order, Func<Task> Run) : IOrderedPart
{
    public LoginStep(int order, Action run) : this(order, () =>
    {
        run();
        return Task.CompletedTask;
    })
    { }
}

/// <summary>A screen that players open so often that it is built while the game loads.</summary>
public sealed record PreloadedScreen(Type Type) : IFeaturePart;
