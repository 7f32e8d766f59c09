namespace Corvane.Shell;

/// <summary>Something that opens by itself when it has something to tell.</summary>
/// <param name="Order">The lowest is the most urgent.</param>
/// <param name="TryShow">Gives the task of its screen, which ends with it, or null when there is nothing to tell.</param>
public sealed record AutoScreen(int Order, Func<Task?> TryShow) : IOrderedPart
{
    /// <summary>It doesn't wait until only the counters are open.</summary>
    public bool OverScreens { get; init; }

    /// <summary>It doesn't wait for the end of a tutorial. What plays a scene must: each would wait for the other.</summary>
    public bool DuringTutorials { get; init; }

    /// <summary>It is something great, or a story: the player has had enough for now.</summary>
    public bool IsEnough { get; init; }

    /// <summary>It wants something of the player, or tells another story: it doesn't come right after what <see cref="IsEnough"/>.</summary>
    public bool CanWait { get; init; }
}

/// <summary>A tutorial that starts by itself when nothing else wants to be shown.</summary>
/// <param name="Order">The lowest is tried first.</param>
/// <param name="TryStart">Does nothing while its moment hasn't come.</param>
public sealed record Lesson(int Order, Func<Task> TryStart) : IOrderedPart
{
    /// <summary>It is for other places than the farm.</summary>
    public bool IsAway { get; init; }
}
