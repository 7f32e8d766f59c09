namespace Corvane.Gui.Games;

// Animates the changes of the board: tiles vanish, merge into boosters, fall, slide in below obstacles and swap places, and new ones drop in.
public sealed partial class BlastBoard
{
    /// <summary>Animates the tiles that a move has removed. If their block was large enough for a booster, they merge into the clicked tile.</summary>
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
        // If the clicked tile becomes a booster, it isn't among the removed ones.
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

    /// <summary>Animates how tiles fill the gaps after a move. The board is unlocked again while the last new tiles drop in.</summary>
    /// <remarks>Each step waits for the previous one, so that tiles don't pass through each other.</remarks>
    public async Task PlaySettling(BlastFieldChanges changes)
    {
        // The number of empty cells at the top of each column. The methods below update it at once, and return the tasks of their animations.
        var missing = new OrderedDictionary<int, int>();
        using (Lock())
        {
            await PlayFallAnimation([.. changes.removedTiles.Select(tile => tile.position)], missing);
            foreach (var wave in GetWaves(changes.replaced))
                await Task.WhenAll(wave.Select(slide => PlaySlide(slide, missing)));
        }
        // These tiles are new, so they fade in. Nothing moves after them, so they bounce when they land.
        await Task.WhenAll(missing.SelectMany(column =>
            Enumerable.Range(0, column.Value).Select(y => PlayMoveAnim(new(column.Key, y), column.Value, isTransition: false, fade: true))));
    }

    public Task PlayReshuffleAnim(IEnumerable<BlastField.ReshuffledItem> items) =>
        Task.WhenAll(items.SelectMany(item => GetView(item.from) is { } from && GetView(item.to) is { } to
            ? (Task[])[from.PlayReshuffleAnim(to), to.PlayReshuffleAnim(from)]
            : []));

    Task PlayRemoveAnim(IEnumerable<Vector2Int> positions) => Task.WhenAll(positions.Select(cell => GetView(cell)?.PlayRemoveAnim() ?? Task.CompletedTask));

    Task PlayMergeAnim(IEnumerable<Vector2Int> positions, BlastTileView target) =>
        Task.WhenAll(positions.Select(cell => GetView(cell)?.PlayMergeAnim(target) ?? Task.CompletedTask).Append(target.PlayBoosterAnim()));

    /// <summary>Returns those of the given positions that are connected to a cell, directly or through each other: the cell's whole block.</summary>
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

    /// <summary>Groups slides into waves, from the lowest row up. The tiles of a wave slide at the same time, from different cells into one row.</summary>
    static List<List<BlastTileReplacedInfo>> GetWaves(IEnumerable<BlastTileReplacedInfo> slides)
    {
        var waves = new List<List<BlastTileReplacedInfo>>();
        foreach (var slide in slides.OrderByDescending(slide => slide.position.y))
        {
            bool fitsLastWave = waves.Count > 0
                && waves[^1].All(other => other.position.y == slide.position.y && other.pathPoints[0] != slide.pathPoints[0]);
            if (!fitsLastWave)
                waves.Add([]);
            waves[^1].Add(slide);
        }
        return waves;
    }

    /// <summary>Drops the tiles above removed ones into the gaps.</summary>
    /// <param name="missing">Receives the number of empty cells at the top of each column.</param>
    Task PlayFallAnimation(HashSet<Vector2Int> removed, OrderedDictionary<int, int> missing)
    {
        int height = Level!.field!.height;
        var falls = new List<Task>();
        foreach (int x in removed.Select(cell => cell.x).Distinct().ToArray())
        {
            int top = missing.GetValueOrDefault(x);
            // The number of gaps below the current cell into which its tile can fall. Obstacles don't fall, and stop what is above them.
            int holes = 0;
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
        return Task.WhenAll(falls);
    }

    /// <summary>Slides a tile from the side into a gap below an obstacle. The tiles around its old cell fall at the same time.</summary>
    Task PlaySlide(BlastTileReplacedInfo slide, OrderedDictionary<int, int> missing)
    {
        var start = slide.pathPoints[0];
        if (GetView(start) is not { } from || GetView(slide.position) is not { } to)
            return Task.CompletedTask;
        return slide.isCreated
            ? Task.WhenAll(DropNewTilesBelow(start, missing), Slide())
            : Task.WhenAll(Slide(), PlayFallAnimation([start], missing));

        Task Slide()
        {
            from.SetTileData(BlastTile.Empty);
            to.SetTileData(Level!.field!.GetTile(slide.position));
            return to.PlayReplaceAnim([.. slide.pathPoints.Select(GetView).OfType<BlastTileView>(), to]);
        }
    }

    /// <summary>Drops new tiles from above the board into the empty cells below the one where another new tile begins to slide.</summary>
    Task DropNewTilesBelow(Vector2Int start, OrderedDictionary<int, int> missing)
    {
        if (!missing.TryGetValue(start.x, out int holes))
            return Task.CompletedTask;
        missing[start.x] = start.y + 1;
        var rows = Enumerable.Range(0, holes).Skip(start.y + 1);
        return Task.WhenAll(rows.Select(y => PlayMoveAnim(new(start.x, y), offset: y + 1, isTransition: true, fade: true)));
    }

    /// <summary>Drops the tile that a cell contains after the move into the cell.</summary>
    /// <remarks><see cref="BlastTileView.PlayMoveAnim"/> describes the parameters.</remarks>
    Task PlayMoveAnim(Vector2Int position, int offset, bool isTransition, bool fade)
    {
        if (GetView(position) is not { } view)
            return Task.CompletedTask;
        view.SetTileData(Level!.field!.GetTile(position));
        return view.PlayMoveAnim(offset, fade, isTransition);
    }
}
