using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

// Shows what a move has brought: removed tiles fly to the crates of their goals, and additional moves to the moves counter.
public abstract partial class BlastScreen
{
    readonly TileFlights _flights = new();

    /// <summary>Returns the target to which removed tiles or additional moves fly: the crate of the tiles' goal, or the moves counter.</summary>
    public IDropTarget? GetDropTarget(ItemStack stack) => stack.stackType switch
    {
        StackType.BlastScore => GetProgressView(stack.blastGoal),
        StackType.BlastMoves => MovesCount,
        _ => null,
    };

    /// <summary>Returns the crate of a goal, or null if the goal was already reached before the last move.</summary>
    public BlastProgressView? GetProgressView(BlastGoal goal) =>
        _needGoals.Contains(goal) ? Progress.GoalViews.FirstOrDefault(view => view.BlastGoal == goal) : null;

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

    /// <summary>Shows a tile flying to the crate of each open goal that counts the tile or its effect, such as a soap bubble.</summary>
    void DropScore(BlastTile tile, BlastTileView view)
    {
        var level = Level!;
        var data = level.GetTileData(tile);
        // A garden bed can bring several plants at once.
        int count = level.GetTileBehavior(tile)?.GetScoreCount() ?? 1;
        foreach (var goal in _needGoals)
        {
            bool countsTile = goal.Is(data), countsEffect = goal.Is(level.GetTileEffectData(tile));
            if (GetProgressView(goal) is not { } crate || !countsTile && !countsEffect)
                continue;
            var (stack, icon) = countsTile
                ? (ItemStack.BlastScore(level.data.tiles, goal, tile.Id, 1), view.Icon.Sprite)
                : (ItemStack.BlastScore(level.data.effects, goal, tile.EffectId, 1), level.data.effects?.GetEffectIcon(tile.EffectId).GetSprite());
            // Boxes have no icon of their own.
            icon ??= level.data.GetIcon(goal).GetSprite();
            for (int i = 0; i < count; i++)
                _flights.Fly(stack, icon, view, crate).Forget();
            // A copy of the icon flies to the crate. The original is hidden, because it would otherwise shrink together with the tile.
            if (countsTile && data is BlastScoreTileData)
                view.Icon.Enabled = false;
        }
    }
}
