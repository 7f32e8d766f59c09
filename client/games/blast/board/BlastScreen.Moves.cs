namespace Corvane.Gui.Games;

// One move, from a click on the board to the last animation. The player removes a block of tiles or, if an item is selected, uses that item.
public abstract partial class BlastScreen
{
    /// <summary>The goals that weren't reached yet when the last move was made. Removed tiles fly only to the crates of these goals.</summary>
    BlastGoal[] _needGoals = [];

    /// <summary>The number of moves that haven't ended yet. It can exceed 1, because the next move may start while new tiles drop in.</summary>
    int _removing;

    /// <summary>Sends the request that removes a clicked tile together with the equal tiles around it.</summary>
    protected abstract Task<Blast.RemoveTileResponse> RemoveTile(int x, int y);

    async Task OnClickTile(Vector2Int position)
    {
        if (State == StateType.Close || _completed || Level is not { IsStarted: true, moves: > 0, CanComplete: false } level)
            return;
        if (level.field!.GetTile(position).IsEmpty)
            return;
        var expendable = State == StateType.ApplyExpendable ? _expendableMode.Expendable : null;
        _removing++;
        State = StateType.Removing;
        try
        {
            if (expendable != null)
                await UseExpendable(position, expendable);
            else
                await RemoveBlock(position);
        }
        finally
        {
            _removing--;
            if (_removing == 0 && State == StateType.Removing)
                State = StateType.Idle;
        }
    }

    async Task RemoveBlock(Vector2Int position)
    {
        var result = await SendMove(() => RemoveTile(position.x, position.y));
        if (result != null)
            Session.madeMoves++;
        await PlayTileAnimations(result, position, givesMoves: true);
    }

    /// <summary>Sends the request of a move. Until the response arrives, the board ignores clicks.</summary>
    /// <returns>The result of the move, or null if nothing could be removed.</returns>
    async Task<BlastFieldChanges?> SendMove(Func<Task<Blast.RemoveTileResponse>> request)
    {
        _needGoals = [.. Level!.NeedGoals];
        using var busy = Board.Lock();
        var response = await request();
        return response.changes;
    }

    /// <summary>Shows the result of a move, then checks whether the round is over.</summary>
    /// <param name="result">The result, or null if nothing could be removed. The clicked tile then only shakes.</param>
    /// <param name="givesMoves">Whether removed bonus tiles add their moves. They don't if an item has removed them.</param>
    async Task PlayTileAnimations(BlastFieldChanges? result, Vector2Int position, bool givesMoves)
    {
        // The round may have ended during the request.
        if (IsDestroyed || Board.GetView(position) is not { } view)
            return;
        if (result == null)
        {
            view.PlayShakeAnim();
            return;
        }
        // If the event's progress no longer exists, its last level stays on the board.
        Level = CurrentLevel ?? Level;
        // These values are read before the animations, because the next move may change the level during them.
        bool canComplete = Level!.CanComplete, enoughMoves = Level.moves > 0;
        if (canComplete)
            // The request runs during the animations, so that the win counts at once and the player needn't wait for the response afterwards.
            _ = CompleteOnce();
        bool isLastMove = canComplete || !enoughMoves;
        using (isLastMove ? ScreenController.LockScreen() : null)
        {
            Progress.UpdateView(Level);
            DropRewards(result, givesMoves);
            view.PlayRemoveSound();
            await MoveTiles(result, position);
        }
        if (!IsDestroyed)
            await OnLevelChanged(canComplete, enoughMoves);
    }

    async Task MoveTiles(BlastFieldChanges changes, Vector2Int position)
    {
        try
        {
            await Board.PlayRemoval(changes, position);
            await new BlastSettling(Board).Play(changes);
        }
        finally
        {
            // If the board is locked, the next move is already being animated. It updates the board at its end.
            if (!IsDestroyed && !Board.IsLocked)
                Board.UpdateField();
        }
    }
}
