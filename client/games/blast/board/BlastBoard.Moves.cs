namespace Corvane.Gui.Games;

// How one board becomes the next: pieces vanish, grow together, fall, slide in below obstacles and change places, and new ones drop in from above.
public sealed partial class BlastBoard
{
    /// <summary>What was taken vanishes. A large group goes into the tapped piece, which becomes a booster.</summary>
    /// <param name="changes">What the move has done.</param>
    /// <param name="position">What was tapped.</param>
    public async Task PlayRemoval(BlastFieldChanges changes, Vector2Int position)
    {
        using var busy = Lock();
        foreach (var affected in changes.affectedTiles)
            if (GetView(affected.position) is { } obstacle)
            {
                obstacle.PlayChangeStateAnim().Forget();
                obstacle.SetData(affected.Tile);
            }
        var removed = changes.removedTiles.Select(tile => tile.position).ToHashSet();
        if (removed.Contains(position) || GetView(position) is not { } view)
        {
            await PlayRemoveAnim(removed);
            return;
        }
        if (view.EffectData == null)
            SoundConfig.C.mergeTiles.PlayOnceInUI();
        var group = GetNeighbors(position, removed);
        await Task.WhenAll(PlayRemoveAnim(removed.Except(group)), PlayMergeAnim(group, view));
        // The booster belongs to the cell, and stays in it when the piece falls.
        view.SetEffect(Level!.GetTileEffectData(position), fade: false);
    }

    /// <summary>The holes close. Each step begins when the one before is over, so that nothing passes through what is still in its way. Taps are taken again as soon as only new pieces are missing.</summary>
    public async Task PlaySettling(BlastFieldChanges changes)
    {
        // By column: how many cells at its top are still to be filled.
        var missing = new OrderedDictionary<int, int>();
        using (Lock())
        {
            await PlayFallAnimation([.. changes.removedTiles.Select(tile => tile.position)], missing);
            var wave = new List<Task>();
            var starts = new HashSet<Vector2Int>();
            int row = -1;
            foreach (var slide in changes.replaced.OrderByDescending(slide => slide.position.y))
            {
                if (slide.position.y != row || !starts.Add(slide.pathPoints[0]))
                {
                    await Task.WhenAll(wave);
                    wave.Clear();
                    starts = [slide.pathPoints[0]];
                    row = slide.position.y;
                }
                wave.Add(PlaySlide(slide, missing));
            }
            await Task.WhenAll(wave);
        }
        await Task.WhenAll(missing.SelectMany(column => Enumerable.Range(0, column.Value).Select(y => PlayMoveAnim(new(column.Key, y), column.Value, isTransition: false, fade: true))));
    }

    /// <summary>Pieces change places.</summary>
    public Task PlayReshuffleAnim(IEnumerable<BlastField.ReshuffledItem> items) => Task.WhenAll(
        items.SelectMany(item => GetView(item.from) is { } from && GetView(item.to) is { } to ? (Task[])[from.PlayReshuffleAnim(to), to.PlayReshuffleAnim(from)] : []));

    Task PlayRemoveAnim(IEnumerable<Vector2Int> positions) => Task.WhenAll(positions.Select(cell => GetView(cell)?.PlayRemoveAnim() ?? Task.CompletedTask));

    Task PlayMergeAnim(IEnumerable<Vector2Int> positions, BlastTileView target) =>
        Task.WhenAll(positions.Select(cell => GetView(cell)?.PlayMergeAnim(target) ?? Task.CompletedTask).Append(target.PlayBoosterAnim()));

    /// <summary>The cells that are joined to one through others of them.</summary>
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

    /// <summary>What stands over the holes falls into them, column by column.</summary>
    async Task PlayFallAnimation(HashSet<Vector2Int> removed, OrderedDictionary<int, int> missing)
    {
        int height = Level!.field!.height;
        var falls = new List<Task>();
        foreach (int x in removed.Select(cell => cell.x).Distinct().ToArray())
        {
            int top = missing.GetValueOrDefault(x), holes = 0;
            for (int y = height - 1; y >= top; y--)
            {
                var cell = new Vector2Int(x, y);
                if (removed.Contains(cell))
                {
                    holes++;
                    GetView(cell)?.SetTileData(BlastTile.Empty);
                }
                else if (!Level.CanMoveTile(cell))
                    holes = 0;
                else if (holes > 0 && GetView(cell) is { } from && GetView(new Vector2Int(x, y + holes)) is { } to)
                {
                    to.SetTileData(from.Tile);
                    from.SetTileData(BlastTile.Empty);
                    falls.Add(to.PlayMoveAnim(holes, fade: false, isTransition: true));
                }
            }
            missing[x] = top + holes;
        }
        await Task.WhenAll(falls);
    }

    /// <summary>A piece comes into a hole below an obstacle, and leaves one where it was.</summary>
    async Task PlaySlide(BlastTileReplacedInfo slide, OrderedDictionary<int, int> missing)
    {
        var (start, tile) = (slide.pathPoints[0], Level!.field!.GetTile(slide.position));
        if (GetView(start) is not { } from || GetView(slide.position) is not { } to)
            return;
        var moves = new List<Task>();
        if (slide.isCreated && missing.TryGetValue(start.x, out int holes))
        {
            // What is still missing below it comes first.
            for (int y = holes - 1; y > start.y; y--)
                moves.Add(PlayMoveAnim(new(start.x, y), holes--, isTransition: true, fade: true));
            missing[start.x] = Math.Max(holes, start.y + 1);
        }
        from.SetTileData(BlastTile.Empty);
        to.SetTileData(tile);
        moves.Add(to.PlayReplaceAnim([.. slide.pathPoints.Select(GetView).OfType<BlastTileView>(), to]));
        if (!slide.isCreated)
            moves.Add(PlayFallAnimation([start], missing));
        await Task.WhenAll(moves);
    }

    /// <summary>The piece that the cell has in the end falls into it.</summary>
    Task PlayMoveAnim(Vector2Int position, int offset, bool isTransition, bool fade)
    {
        if (GetView(position) is not { } view)
            return Task.CompletedTask;
        view.SetTileData(Level!.field!.GetTile(position));
        return view.PlayMoveAnim(offset, fade, isTransition);
    }
}
