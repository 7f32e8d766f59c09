using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

// Handles a click on the board, from the request to the last animation.
public abstract partial class BlastScreen
{
    /// <summary>The goals that weren't reached yet when the last move was made. Removed tiles fly only to the crates of these goals.</summary>
    /// <remarks>Only <see cref="SendMove"/> changes them.</remarks>
    BlastGoal[] _needGoals = [];

    /// <summary>The number of moves that are still being animated. It can exceed 1, because the next move may start while new tiles drop in.</summary>
    int _removing;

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

    /// <summary>Removes a clicked tile together with the equal tiles around it.</summary>
    async Task RemoveBlock(Vector2Int position)
    {
        var changes = await SendMove(() => RemoveTile(position.x, position.y));
        if (changes != null)
            Session.madeMoves++;
        await PlayTileAnimations(changes, position, givesMoves: true);
    }

    /// <summary>Sends a request that removes tiles, and remembers which goals they can still count for.</summary>
    /// <returns>The result of the move, or null if nothing could be removed.</returns>
    async Task<BlastFieldChanges?> SendMove(Func<Task<Blast.RemoveTileResponse>> request)
    {
        _needGoals = [.. Level!.NeedGoals];
        using var busy = Board.Lock();
        var response = await request();
        return response.changes;
    }

    /// <summary>Animates the result of a move, then checks whether the round is over.</summary>
    /// <param name="changes">The result of the move. Null if nothing could be removed; the tile then only shakes.</param>
    /// <param name="givesMoves">Whether removed bonus tiles add their moves. They don't if an item has removed them.</param>
    async Task PlayTileAnimations(BlastFieldChanges? changes, Vector2Int position, bool givesMoves)
    {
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
        bool enoughMoves = Level!.moves > 0;
        bool canComplete = Level.CanComplete;
        bool isLastMove = canComplete || !enoughMoves;
        if (canComplete)
            // The request runs during the animations, so that the win counts at once and the player needn't wait for the response afterwards.
            _ = CompleteOnce();
        using (isLastMove ? ScreenController.LockScreen() : null)
        {
            Progress.UpdateView(Level!);
            DropRewards(changes, givesMoves);
            view.PlayRemoveSound();
            await MoveTiles(changes, position);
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

    /// <summary>Shows removed tiles flying to the crates of their goals, and additional moves to the moves counter.</summary>
    void DropRewards(BlastFieldChanges changes, bool givesMoves)
    {
        // Harvested garden beds count for their goals, too, although they stay on the board.
        foreach (var taken in changes.removedTiles.Concat(changes.grownTiles))
        {
            if (Board.GetView(taken.position) is not { } view)
                continue;
            if (givesMoves && Level!.GetTileData(taken.Tile) is BlastMovesBonusTileData bonus)
                DropMoves(bonus, view);
            else
                DropScore(taken.Tile, view);
        }
    }

    void DropMoves(BlastMovesBonusTileData bonus, BlastTileView view)
    {
        view.Icon.Enabled = false;
        DropSystem.Drop([ItemStack.BlastMoves(bonus.amount, Level!.data.tiles)], view.Rect.ScreenAt(.5f, .5f), this, skipWaiting: true);
    }

    /// <summary>Shows a tile flying to the crate of each goal for which the tile or its effect, such as a soap bubble, counts.</summary>
    void DropScore(BlastTile tile, BlastTileView view)
    {
        var level = Level!;
        var data = level.GetTileData(tile);
        int count = level.GetTileBehavior(tile)?.GetScoreCount() ?? 1;
        foreach (var goal in _needGoals)
        {
            if (GetProgressView(goal) is not { } crate)
                continue;
            if (goal.IsEffectGoal)
            {
                if (goal.Is(level.GetTileEffectData(tile)))
                    Fly(ItemStack.BlastScore(level.data.effects, goal, tile.EffectId, 1), level.data.effects?.GetEffectIcon(tile.EffectId).GetSprite());
            }
            else if (goal.Is(data))
            {
                Fly(ItemStack.BlastScore(level.data.tiles, goal, tile.Id, 1), view.Icon.Sprite);
                // A copy of the icon flies to the crate. The original is hidden, because it would otherwise shrink together with the tile.
                if (data is BlastScoreTileData)
                    view.Icon.Enabled = false;
            }

            void Fly(ItemStack stack, Sprite? icon)
            {
                for (int i = 0; i < count; i++)
                    _flights.Fly(stack, icon ?? level.data.GetIcon(goal).GetSprite(), view, crate).Forget();
            }
        }
    }
}
