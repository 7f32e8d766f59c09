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
        bool isOver = _completed || State == StateType.Close;
        if (isOver || Level is not { IsStarted: true, moves: > 0, CanComplete: false } level || level.field!.GetTile(position).IsEmpty)
            return;
        var selectedItem = State == StateType.ApplyExpendable ? _expendableMode.Expendable : null;
        _removing++;
        TrySetState(StateType.Removing);
        try
        {
            await PlayMove(position, selectedItem);
        }
        finally
        {
            _removing--;
            if (_removing == 0 && State == StateType.Removing)
                TrySetState(StateType.Idle);
        }
    }

    /// <summary>Makes a move and shows its result. Then checks whether the round is over.</summary>
    /// <param name="item">The item to use on the cell, or null to remove the block of tiles there.</param>
    async Task PlayMove(Vector2Int position, BlastExpendableItemData? item)
    {
        var changes = await (item == null ? RemoveBlock(position) : UseExpendable(position, item));
        // The round may have ended during the request.
        if (IsDestroyed || Board.GetView(position) is not { } view)
            return;
        if (changes == null)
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
            await PlayTileAnimations(changes, position, givesMoves: item == null);
        if (!IsDestroyed)
            await OnLevelChanged(canComplete, enoughMoves);
    }

    /// <summary>Removes a tile and the equal tiles around it. Returns the changes on the board, or null if nothing could be removed.</summary>
    async Task<BlastFieldChanges?> RemoveBlock(Vector2Int position)
    {
        var changes = await SendMove(() => RemoveTile(position.x, position.y));
        if (changes != null)
            Session.madeMoves++;
        return changes;
    }

    /// <summary>Sends the request of a move, and returns the changes on the board. Until the response arrives, the board ignores clicks.</summary>
    async Task<BlastFieldChanges?> SendMove(Func<Task<Blast.RemoveTileResponse>> request)
    {
        _needGoals = [.. Level!.NeedGoals];
        using var busy = Board.Lock();
        var response = await request();
        return response.changes;
    }

    /// <param name="givesMoves">Whether removed bonus tiles add their moves. They don't if an item has removed them.</param>
    async Task PlayTileAnimations(BlastFieldChanges changes, Vector2Int position, bool givesMoves)
    {
        Progress.UpdateView(Level!);
        DropRewards(changes, givesMoves);
        Board.GetView(position)?.PlayRemoveSound();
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
