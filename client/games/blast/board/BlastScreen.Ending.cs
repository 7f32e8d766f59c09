using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

// The end of a round, in this order:
// 1. The round is won or lost with a move (OnLevelChanged), the event ends (EndRound), or the player leaves (Close). No further move can start.
// 2. CloseRound waits until the player has seen all animations, celebrates if the round is won, and closes the screen.
// 3. OnClose completes the round in the profile. The caller that has opened the screen gets the result.
// Only a won round is completed earlier, during step 1, so that it counts even if the event ends during the animations.
public abstract partial class BlastScreen
{
    readonly GameRun _run = GameRun.Current;

    /// <summary>Whether the round has ended, because it was won, lost or left. The screen may still be showing the last animations.</summary>
    bool _completed;

    /// <summary>The question whether to leave the running round, with the player's answer. Null if the player hasn't been asked.</summary>
    Task<bool>? _leaving;

    /// <summary>The task that completes the round in the profile, with the result. Null if it hasn't begun.</summary>
    Task<GameResult?>? _result;

    /// <summary>Whether the player has left the round before its end.</summary>
    protected bool HasLeft => _leaving is { IsCompletedSuccessfully: true, Result: true };

    /// <summary>Offers more moves to a player who has none left.</summary>
    /// <returns>The moves that the player got, or an empty stack.</returns>
    protected abstract Task<ItemStack> ShowBuyMovesScreen();

    /// <summary>Asks the player whether to leave the round.</summary>
    protected abstract Task<bool> ShowCompleteScreen();

    /// <summary>Ends the round on the server.</summary>
    /// <returns>The result, or null if the event ended too early for the round to count.</returns>
    protected abstract Task<GameResult?> CompleteGame();

    /// <summary>Forgets how the last round has ended. Called when a new one begins, because the screen is used again.</summary>
    void ResetEnding()
    {
        _completed = false;
        _leaving = null;
        _result = null;
    }

    /// <summary>Checks after a move whether the round is over. If it isn't, the board is shuffled if necessary.</summary>
    /// <param name="canComplete">Whether the round is won.</param>
    /// <param name="enoughMoves">Whether the player has any moves left. If not, the player can buy some.</param>
    async Task OnLevelChanged(bool canComplete, bool enoughMoves)
    {
        if (_completed)
            return;
        if (!canComplete && !enoughMoves)
            enoughMoves = await TryBuyMoves();
        if (!canComplete && enoughMoves)
        {
            await TryReshuffleField();
            return;
        }
        _completed = true;
        if (canComplete)
            // Not awaited here. OnClose gets the result, or the exception, from the same task.
            _ = CompleteOnce();
        Close();
    }

    async Task<bool> TryBuyMoves()
    {
        ItemStack bought;
        using (new StateScope(this, StateType.BuyMoves))
            bought = await ShowBuyMovesScreen();
        if (!bought.exists)
            return false;
        DropSystem.Drop([bought], Board.Middle.ScreenAt(.5f, .5f), this, waitDelay: 0);
        return true;
    }

    /// <summary>Ends the round without asking the player. Used when the event is over.</summary>
    protected async Task EndRound()
    {
        _completed = true;
        // Dialogs above the board are closed first. Close would wait for them, but it locks all screens, so the player couldn't close them.
        await ForcedClosing.Uncover(this);
        Close();
        // The event's results are shown as soon as the screen has closed.
        await this;
    }

    /// <summary>Leaves the round. If it is still running, the player is asked first.</summary>
    public override void Close() => CloseRound().Forget();

    async Task CloseRound()
    {
        // If the round ends while the player is being asked, it closes after the answer.
        bool isAsking = _leaving is { IsCompleted: false };
        if (State == StateType.Close || isAsking)
            return;
        if (!_completed && Level is { IsStarted: true })
        {
            _leaving = ShowCompleteScreen();
            bool leaves = await _leaving;
            bool goesOn = !leaves && !_completed;
            // The screen may also have closed in the meantime.
            if (goesOn || State == StateType.Close)
                return;
        }
        State = StateType.Close;
        _completed = true;
        using (ScreenController.LockScreen())
            await ShowEnd();
        if (!IsDestroyed)
            base.Close();
    }

    /// <summary>Waits until the player has seen the last move, then celebrates if the round is won.</summary>
    async Task ShowEnd()
    {
        // The end must be visible, so this waits until no other screen covers the board.
        while (opened && !active && !IsDestroyed)
            await 0f;
        await _flights.WaitComplete();
        await DropSystem.WaitComplete();
        if (Level?.CanComplete == true)
            await Celebrate();
    }

    protected internal override async Task OnClose()
    {
        State = StateType.Close;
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
