using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

// Shows what a move has brought: collected tiles fly to the crates of their goals, and additional moves to the moves counter.
public abstract partial class BlastScreen
{
    readonly TileFlights _flights = new();

    public IDropTarget? GetDropTarget(ItemStack stack) => stack.stackType switch
    {
        StackType.BlastScore => GetProgressView(stack.blastGoal),
        StackType.BlastMoves => MovesCount,
        _ => null,
    };

    /// <summary>Returns the crate of a goal, or null if the goal was already reached before the last move.</summary>
    public BlastProgressView? GetProgressView(BlastGoal goal) =>
        _needGoals.Contains(goal) ? Progress.GoalViews.FirstOrDefault(view => view.BlastGoal == goal) : null;

    /// <param name="givesMoves">Whether removed bonus tiles give the player their moves. They don't if an item, such as a rake, has removed them.</param>
    void DropRewards(BlastFieldChanges changes, bool givesMoves)
    {
        // Harvested garden beds stay on the board, but their plants are collected, too.
        foreach (var taken in changes.removedTiles.Concat(changes.grownTiles))
            if (Board.GetView(taken.position) is { } view)
                DropReward(taken.Tile, view, givesMoves);
    }

    void DropReward(BlastTile tile, BlastTileView view, bool givesMoves)
    {
        if (givesMoves && Level!.GetTileData(tile) is BlastMovesBonusTileData bonus)
        {
            view.Icon.Enabled = false;
            DropSystem.Drop([ItemStack.BlastMoves(bonus.amount, Level.data.tiles)], view.Rect.ScreenAt(.5f, .5f), this, skipWaiting: true);
            return;
        }
        var collected = new CollectedTile(Level!, tile, view, _flights);
        foreach (var crate in _needGoals.Select(GetProgressView).OfType<BlastProgressView>())
            collected.FlyTo(crate);
    }
}
