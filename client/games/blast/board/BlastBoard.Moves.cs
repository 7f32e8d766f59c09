namespace Corvane.Gui.Games;

// Animates how tiles vanish, merge into boosters and change places. BlastSettling then lets the other tiles fall into the gaps.
public sealed partial class BlastBoard
{
    /// <summary>Animates the tiles that a move has removed. If their block was large enough for a booster, they merge into the clicked tile.</summary>
    /// <param name="position">The cell that the player has clicked.</param>
    public async Task PlayRemoval(BlastFieldChanges changes, Vector2Int position)
    {
        using var busy = Lock();
        // Obstacles that were hit fade to their new states while the other animations run.
        foreach (var hit in changes.affectedTiles)
            if (GetView(hit.position) is { } obstacle)
            {
                obstacle.PlayChangeStateAnim().Forget();
                obstacle.SetData(hit.Tile);
            }
        var removed = changes.removedTiles.Select(tile => tile.position).ToHashSet();
        // The clicked tile stays if it becomes a booster, or if it is an obstacle that an item has only hit.
        if (removed.Contains(position) || GetView(position) is not { } view)
        {
            await PlayRemoveAnim(removed);
            return;
        }
        if (view.EffectData == null)
            SoundConfig.C.mergeTiles.PlayOnceInUI();
        var group = GetNeighbors(position, removed);
        await Task.WhenAll(PlayRemoveAnim(removed.Except(group)), PlayMergeAnim(group, view));
        // The level already contains the board after the tiles have fallen. The booster is still in the clicked cell, because boosters don't fall.
        view.SetEffect(Level!.GetTileEffectData(position), fade: false);
    }

    /// <summary>Animates pairs of tiles that change places.</summary>
    public Task PlayReshuffleAnim(IEnumerable<BlastField.ReshuffledItem> items) =>
        Task.WhenAll(items.SelectMany(item => new[] { MoveAway(item.from, item.to), MoveAway(item.to, item.from) }));

    Task MoveAway(Vector2Int position, Vector2Int target) =>
        GetView(position) is { } view && GetView(target) is { } other ? view.PlayReshuffleAnim(other) : Task.CompletedTask;

    Task PlayRemoveAnim(IEnumerable<Vector2Int> positions) => Task.WhenAll(positions.Select(cell => GetView(cell)?.PlayRemoveAnim() ?? Task.CompletedTask));

    Task PlayMergeAnim(IEnumerable<Vector2Int> positions, BlastTileView target) =>
        Task.WhenAll(positions.Select(cell => GetView(cell)?.PlayMergeAnim(target) ?? Task.CompletedTask).Append(target.PlayBoosterAnim()));

    /// <summary>Returns those of the given positions that are connected to a cell, directly or through each other.</summary>
    static HashSet<Vector2Int> GetNeighbors(Vector2Int position, HashSet<Vector2Int> positions)
    {
        var found = new HashSet<Vector2Int>();
        var open = new Stack<Vector2Int>([position]);
        while (open.TryPop(out var cell))
            foreach (var offset in BlastField.neighbors)
                if (positions.Contains(cell + offset) && found.Add(cell + offset))
                    open.Push(cell + offset);
        return found;
    }
}
