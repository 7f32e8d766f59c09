namespace Corvane.Gui.Games;

/// <summary>A tile that was collected on the puzzle board. Some goals count the tile, others the effect on it, such as a soap bubble.</summary>
sealed class CollectedTile(BlastLevel level, BlastTile tile, BlastTileView view, TileFlights flights)
{
    /// <summary>Shows the tile, or its effect, flying to the crate of a goal. Does nothing if the goal counts neither of them.</summary>
    public void FlyTo(BlastProgressView crate)
    {
        var goal = crate.BlastGoal;
        var data = level.GetTileData(tile);
        if (goal.Is(data))
        {
            Fly(ItemStack.BlastScore(level.data.tiles, goal, tile.Id, 1), view.Icon.Sprite, crate);
            // A copy of the icon flies. The original of an ordinary tile is hidden, because it would otherwise be seen shrinking with the tile.
            if (data is BlastScoreTileData)
                view.Icon.Enabled = false;
        }
        else if (level.GetTileEffectData(tile) is { } effect && goal.Is(effect))
            Fly(ItemStack.BlastScore(level.data.effects, goal, tile.EffectId, 1), effect.goalIcon.GetSprite(), crate);
    }

    void Fly(ItemStack stack, Sprite? icon, BlastProgressView crate)
    {
        // Boxes have no icon of their own, so the icon of their goal flies. A garden bed can bring several plants at once.
        icon ??= level.data.GetIcon(crate.BlastGoal).GetSprite();
        for (int left = level.GetTileBehavior(tile)?.GetScoreCount() ?? 1; left > 0; left--)
            flights.Fly(stack, icon, view, crate).Forget();
    }
}
