using Corvane.Gui.Shell;
using Corvane.Modules;

namespace Corvane.Gui.Games;

// Handles a click on the board, from the request to the last animation.
public abstract partial class BlastScreen
{
    /// <summary>The goals that weren't reached yet when the last move was made. Removed tiles fly only to the crates of these goals.</summary>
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
                await ApplyExpendableItem(position, expendable);
            else
                await RemoveTile(position);
        }
        finally
        {
            if (--_removing == 0 && State == StateType.Removing)
                State = StateType.Idle;
        }
    }

    async Task RemoveTile(Vector2Int position)
    {
        _needGoals = [.. Level!.NeedGoals];
        Blast.RemoveTileResponse response;
        using (Board.Lock())
            response = await RemoveTile(position.x, position.y);
        if (response.changes != null)
            Session.madeMoves++;
        await PlayTileAnimations(response.changes, position, givesMoves: true);
    }

    /// <summary>Animates the result of a move, then checks whether the round is over.</summary>
    /// <param name="changes">The result of the move. Null if nothing could be removed; the tile then only shakes.</param>
    /// <param name="position">The clicked cell.</param>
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
        Level = CurrentLevel ?? Level;
        // These values are read before the animations, because the next move may change the level during them.
        var (enoughMoves, canComplete) = (Level!.moves > 0, Level.CanComplete);
        if (canComplete)
            _ = CompleteOnce();
        using (canComplete || !enoughMoves ? ScreenController.LockScreen() : null)
        {
            Progress.UpdateView(Level!);
            DropRewards(changes, givesMoves);
            view.PlayRemoveSound();
            try
            {
                await Board.PlayRemoval(changes, position);
                await Board.PlaySettling(changes);
            }
            finally
            {
                if (!IsDestroyed && !Board.IsLocked)
                    Board.UpdateField();
            }
        }
        if (!IsDestroyed)
            await OnLevelChanged(canComplete, enoughMoves);
    }

    /// <summary>Shows removed tiles flying to the crates of their goals, and additional moves to the moves counter.</summary>
    void DropRewards(BlastFieldChanges changes, bool givesMoves)
    {
        foreach (var taken in changes.removedTiles.Concat(changes.grownTiles))
            if (Board.GetView(taken.position) is { } view)
                Drop(taken.Tile, view, givesMoves);
    }

    void Drop(BlastTile tile, BlastTileView view, bool givesMoves)
    {
        var level = Level!;
        if (givesMoves && level.GetTileData(tile) is BlastMovesBonusTileData bonus)
        {
            view.Icon.Enabled = false;
            DropSystem.Drop([ItemStack.BlastMoves(bonus.amount, level.data.tiles)], view.Rect.ScreenAt(.5f, .5f), this, skipWaiting: true);
            return;
        }
        int count = level.GetTileBehavior(tile)?.GetScoreCount() ?? 1;
        foreach (var goal in _needGoals)
        {
            bool isEffect = goal.IsEffectGoal;
            if (!(isEffect ? goal.Is(level.GetTileEffectData(tile)) : goal.Is(level.GetTileData(tile))))
                continue;
            var stack = isEffect ? ItemStack.BlastScore(level.data.effects, goal, tile.EffectId, 1) : ItemStack.BlastScore(level.data.tiles, goal, tile.Id, 1);
            if (GetDropTarget(stack) is not { } target)
                continue;
            for (int i = 0; i < count; i++)
                _flights.Fly(
                    stack,
                    (isEffect ? level.data.effects?.GetEffectIcon(tile.EffectId).GetSprite() : view.Icon.Sprite) ?? level.data.GetIcon(goal).GetSprite(),
                    view, target).Forget();
            // A copy of the icon flies to the goal's crate. The original is hidden, because it would otherwise shrink together with the tile.
            if (!isEffect && level.GetTileData(tile) is BlastScoreTileData)
                view.Icon.Enabled = false;
        }
    }
}
