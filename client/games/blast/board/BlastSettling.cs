namespace Corvane.Gui.Games;

/// <summary>Animates how tiles fill the gaps on a puzzle board after one move. Row 0 is at the top.</summary>
/// <remarks>
/// The level already contains the result, but the board must show the way there. Its cells stay in place: a tile moves when its new cell takes it over
/// and animates it from the old cell. Tiles first fall straight down. Then some slide sideways into gaps below obstacles, and finally new ones drop in.
/// </remarks>
sealed class BlastSettling(BlastBoard board)
{
    /// <summary>The number of empty cells at the top of each column, which new tiles will fill. Movements count as soon as they start.</summary>
    readonly OrderedDictionary<int, int> _missing = [];

    /// <summary>Plays all steps. Each waits for the previous one, so that tiles don't pass through each other. The last one doesn't lock the board.</summary>
    public async Task Play(BlastFieldChanges changes)
    {
        using (board.Lock())
        {
            await PlayFallAnimation([.. changes.removedTiles.Select(tile => tile.position)]);
            foreach (var wave in GetWaves(changes.replaced))
                await Task.WhenAll(wave.Select(PlaySlide));
        }
        // Nothing moves after the last new tiles, so they bounce when they land.
        await Task.WhenAll(_missing.SelectMany(column =>
            Enumerable.Range(0, column.Value).Select(y => PlayMoveAnim(new(column.Key, y), offset: column.Value, isTransition: false))));
    }

    /// <summary>Groups slides into waves, from the lowest row up. The tiles of a wave slide at the same time, from different cells into one row.</summary>
    static List<List<BlastTileReplacedInfo>> GetWaves(IEnumerable<BlastTileReplacedInfo> slides)
    {
        var waves = new List<List<BlastTileReplacedInfo>>();
        foreach (var slide in slides.OrderByDescending(slide => slide.position.y))
        {
            if (waves.Count == 0 || waves[^1].Exists(other => other.position.y != slide.position.y || other.pathPoints[0] == slide.pathPoints[0]))
                waves.Add([]);
            waves[^1].Add(slide);
        }
        return waves;
    }

    /// <summary>Drops the tiles above removed ones into the gaps.</summary>
    Task PlayFallAnimation(HashSet<Vector2Int> removed) => Task.WhenAll(removed.Select(cell => cell.x).Distinct().SelectMany(x => DropColumn(x, removed)));

    List<Task> DropColumn(int x, HashSet<Vector2Int> removed)
    {
        var level = board.Level!;
        var falls = new List<Task>();
        int top = _missing.GetValueOrDefault(x);
        // The number of gaps below the current cell into which its tile can fall. Obstacles don't fall, and stop what is above them.
        int holes = 0;
        for (int y = level.field!.height - 1; y >= top; y--)
        {
            var cell = new Vector2Int(x, y);
            if (removed.Contains(cell))
            {
                holes++;
                board.GetView(cell)?.SetTileData(BlastTile.Empty);
            }
            else if (!level.CanMoveTile(cell))
                holes = 0;
            else if (holes > 0 && board.GetView(cell) is { } from && board.GetView(new Vector2Int(x, y + holes)) is { } to)
            {
                to.SetTileData(from.Tile);
                from.SetTileData(BlastTile.Empty);
                falls.Add(to.PlayMoveAnim(holes, fade: false, isTransition: true));
            }
        }
        _missing[x] = top + holes;
        return falls;
    }

    /// <summary>Slides a tile from the side into a gap below an obstacle. The tiles around its old cell fall at the same time.</summary>
    Task PlaySlide(BlastTileReplacedInfo slide)
    {
        var start = slide.pathPoints[0];
        if (board.GetView(start) is not { } from || board.GetView(slide.position) is not { } to)
            return Task.CompletedTask;
        // The tile must leave its old cell before another one falls into that cell.
        from.SetTileData(BlastTile.Empty);
        to.SetTileData(GetFinalTile(slide.position));
        var sliding = to.PlayReplaceAnim([.. slide.pathPoints.Select(board.GetView).OfType<BlastTileView>(), to]);
        return Task.WhenAll(sliding, slide.isCreated ? DropNewTilesBelow(start) : PlayFallAnimation([start]));
    }

    /// <summary>Drops new tiles into the empty cells below the one from which another new tile slides away, because columns fill up from below.</summary>
    /// <remarks>If the rows 0 to 4 of the column are empty and the slide starts in row 2, the rows 3 and 4 are filled. The rows 0 to 2 remain empty.</remarks>
    Task DropNewTilesBelow(Vector2Int start)
    {
        if (!_missing.TryGetValue(start.x, out int missing))
            return Task.CompletedTask;
        int firstRow = start.y + 1;
        _missing[start.x] = firstRow;
        return Task.WhenAll(Enumerable.Range(0, missing).Skip(firstRow).Select(y => PlayMoveAnim(new(start.x, y), offset: y + 1, isTransition: true)));
    }

    /// <summary>Drops a new tile from above the board into a cell. <see cref="BlastTileView.PlayMoveAnim"/> describes the parameters.</summary>
    Task PlayMoveAnim(Vector2Int position, int offset, bool isTransition)
    {
        if (board.GetView(position) is not { } view)
            return Task.CompletedTask;
        view.SetTileData(GetFinalTile(position));
        return view.PlayMoveAnim(offset, fade: true, isTransition);
    }

    BlastTile GetFinalTile(Vector2Int position) => board.Level!.field!.GetTile(position);
}
