using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

// Closes the screen after the round, in three steps. Close asks a player who leaves early. CloseRound shows the end of the round, and closes the screen.
// OnClose completes the round in the profile if necessary, and passes the result to the caller that has opened the screen.
public abstract partial class BlastScreen
{
    /// <summary>The run of the game to which the screen belongs. It is over if the game restarts.</summary>
    readonly GameRun _run = GameRun.Current;

    /// <summary>The question whether to leave the running round, with the player's answer. Null if the player hasn't been asked.</summary>
    Task<bool>? _leaving;

    /// <summary>The task that completes the round in the profile. Null if it hasn't begun.</summary>
    Task<GameResult?>? _result;

    /// <summary>The result of a round. Everyday rounds and events have their own subclasses.</summary>
    public abstract class GameResult;

    /// <summary>Whether the player has left the round before its end.</summary>
    protected bool HasLeft => _leaving is { IsCompletedSuccessfully: true, Result: true };

    /// <summary>Asks the player whether to leave the round.</summary>
    protected abstract Task<bool> ShowCompleteScreen();

    /// <summary>Ends the round on the server. Returns null if the event ended too early for the round to count.</summary>
    protected abstract Task<GameResult?> CompleteGame();

    /// <summary>Forgets how the last round has ended. Called when a new one begins, because the screen is used again.</summary>
    void ResetEnding() => (_completed, _leaving, _result) = (false, null, null);

    /// <summary>Closes the screen. If the round is still running, the player is asked first.</summary>
    public override void Close()
    {
        // If the round ends while the player is being asked, the screen closes after the answer.
        bool isAsking = _leaving is { IsCompleted: false };
        if (State == StateType.Close || isAsking)
            return;
        bool isRunning = !_completed && Level is { IsStarted: true };
        (isRunning ? AskToLeave() : CloseRound()).Forget();
    }

    async Task AskToLeave()
    {
        _leaving = ShowCompleteScreen();
        bool leaves = await _leaving;
        // In the meantime, the round may have ended, and the screen may have closed.
        if ((leaves || _completed) && State != StateType.Close)
            await CloseRound();
    }

    /// <summary>Waits until the player has seen the last move, celebrates if the round is won, and closes the screen.</summary>
    async Task CloseRound()
    {
        TrySetState(StateType.Close);
        _completed = true;
        using (ScreenController.LockScreen())
        {
            // Another screen may still cover the board.
            await Await.While(() => opened && !active && !IsDestroyed);
            await _flights.WaitComplete();
            await DropSystem.WaitComplete();
            if (Level?.CanComplete == true)
                await Celebrate();
        }
        if (!IsDestroyed)
            base.Close();
    }

    protected internal override async Task OnClose()
    {
        TrySetState(StateType.Close);
        try
        {
            using var busy = ScreenController.LockScreen();
            // A restart can close the screen, too. The round then isn't completed: the next start treats it as lost, or completes it if it was won.
            bool counts = Level is { IsStarted: true } && !_run.IsOver;
            var result = counts ? await CompleteOnce() : null;
            SetResultInternal(result);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // The exception is only logged, so that the screen still closes. The caller that opened the screen gets no result.
            Log.Exception(failure, this);
        }
        await base.OnClose();
    }

    /// <summary>Completes the round in the profile when called for the first time, and returns the same task afterwards.</summary>
    Task<GameResult?> CompleteOnce()
    {
        if (_result == null && Level is { IsWon: true } won)
            // The request replaces the level in the profile with the next one, but the board still shows this one.
            Level = won.Copy();
        return _result ??= CompleteGame();
    }
}
