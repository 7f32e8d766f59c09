namespace Corvane;

/// <summary>The time from one start of the game to its restart.</summary>
/// <remarks>
/// Static state of a run should be in a <see cref="PerRun{T}"/>, or be removed at the end of the run:
/// <c>GameRun.Current.Own(VornSchedule.EachSecond(Refresh))</c>.
/// Tasks of an old run can continue at any time. A task that can outlive its scene should store the current run when it
/// starts, and check <see cref="IsOver"/> after each await.
/// </remarks>
public sealed class GameRun
{
    readonly List<Action> _undos = [];

    GameRun() { }

    /// <summary>Restarts the game. The first argument tells whether to choose the server and player again, the second whether to begin a new session.</summary>
    public static Func<bool, bool, Task> Restart { get; set; } = (_, _) =>
        Task.FromException(new InvalidOperationException("The game can't restart before its first start."));

    /// <summary>The current run. Never null, not even during a restart or in tests that start no game.</summary>
    public static GameRun Current { get; private set; } = new();

    public bool IsOver => Current != this;

    /// <summary>Whether the game is loading, until its HUD opens. No other screen can open then, because it would be below the HUD.</summary>
    public bool IsLoading { get; set; }

    /// <summary>Ends the current run and returns a new one. Called when the game starts.</summary>
    public static GameRun Begin()
    {
        End(isLoading: true);
        return Current;
    }

    /// <summary>Ends the current run and calls all actions given to <see cref="Own"/>, the last one first. Called when the game restarts.</summary>
    /// <param name="isLoading">The <see cref="IsLoading"/> of the next run.</param>
    public static void End(bool isLoading = false)
    {
        var ended = Current;
        Engine.TaskExtensions.CurrentRun = Current = new() { IsLoading = isLoading };
        for (int i = ended._undos.Count - 1; i >= 0; i--)
            Guard.Run(ended._undos[i]);
        // Tasks that never complete keep a reference to their run. Without this, they would keep its whole world in memory.
        ended._undos.Clear();
    }

    public void ThrowIfOver()
    {
        if (IsOver)
            throw new OperationCanceledException("The game has restarted.");
    }

    /// <summary>Calls an action when this run ends, or immediately if it has already ended.</summary>
    public void Own(Action undo)
    {
        if (IsOver)
            undo();
        else
            _undos.Add(undo);
    }
}
