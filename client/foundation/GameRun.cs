namespace Corvane;

/// <summary>
/// From one start of the game to its restart. Static state that belongs to a run is a <see cref="PerRun{T}"/>, or is given
/// to the run with its undo: <c>GameRun.Current.Own(VornSchedule.EachSecond(Refresh))</c>.
/// </summary>
/// <remarks>
/// A task of an old run may go on at any time, or never again. One that outlives its scene keeps the run it began in, and asks
/// after each await whether <see cref="IsOver"/>.
/// </remarks>
public sealed class GameRun
{
    readonly List<Action> _undos = [];

    GameRun() { }

    /// <summary>For layers below the start, which sets it: ends this run and begins the next one. Takes whether server and player are chosen again, and whether it is a new session.</summary>
    public static Func<bool, bool, Task> Restart { get; set; } = (_, _) => Task.FromException(new InvalidOperationException("No game was started"));

    /// <summary>There always is one: also while a restart tears down, and in tests that start no game.</summary>
    public static GameRun Current { get; private set; } = new();

    public bool IsOver => Current != this;

    /// <summary>For a start of the game. Whatever the last app or the tear-down has left behind ends here.</summary>
    public static GameRun Begin()
    {
        End();
        return Current;
    }

    /// <summary>For a restart of the game: what the run owns ends at once, the last owned first.</summary>
    public static void End()
    {
        var ended = Current;
        Engine.TaskExtensions.Era = Current = new();
        for (int i = ended._undos.Count - 1; i >= 0; i--)
            try
            {
                ended._undos[i]();
            }
            catch (Exception failure)
            {
                Log.Exception(failure);
            }
        // Tasks remember their run for as long as they last, and through these all of its world.
        ended._undos.Clear();
    }

    /// <summary>Runs the action when the run ends, or at once if it has ended.</summary>
    public void Own(Action undo)
    {
        if (IsOver)
            undo();
        else
            _undos.Add(undo);
    }
}
