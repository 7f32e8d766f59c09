namespace Corvane.Gui.Games;

/// <summary>Animates how tiles fill the gaps on a puzzle board after one move. Row 0 is at the top.</summary>
/// <remarks>
/// The level already contains the result, but the board must show the way there. Its cells stay in place: a tile moves when its new cell takes it over
/// and animates it from the old cell. Tiles first fall straight down. Then some slide sideways into gaps below obstacles, and finally new ones drop in.
/// </remarks>
sealed class BlastSettling(BlastBoard board)
{
    /// <summary>The number of empty cells at the top of each column, which new tiles will fill. A moving tile counts as being in its new cell.</summary>
    readonly OrderedDictionary<int, int> _emptyRows = [];

    /// <summary>Plays all steps. Each waits for the previous one, so that tiles don't pass through each other.</summary>
    public async Task Play(BlastFieldChanges changes)
    {
        using (board.Lock())
        {
            await PlayFallAnimation([.. changes.removedTiles.Select(tile => tile.position)]);
            foreach (var wave in GetWaves(changes.replaced))
                await Task.WhenAll(wave.Select(PlaySlide));
        }
        // The player can already make the next move while the last tiles drop in.
        await Task.WhenAll(_emptyRows.SelectMany(column => FillColumn(column.Key, column.Value)));
    }

    /// <summary>Groups slides into waves, from the lowest row up. The tiles of a wave slide at the same time, from different cells into one row.</summary>
    static List<List<BlastTileReplacedInfo>> GetWaves(IEnumerable<BlastTileReplacedInfo> slides)
    {
        var waves = new List<List<BlastTileReplacedInfo>>();
        foreach (var slide in slides.OrderByDescending(slide => slide.position.y))
        {
            bool fitsLastWave = waves.Count > 0
                && waves[^1].TrueForAll(other => other.position.y == slide.position.y && other.pathPoints[0] != slide.pathPoints[0]);
            if (!fitsLastWave)
                waves.Add([]);
            waves[^1].Add(slide);
        }
        return waves;
    }

    /// <summary>Drops the tiles that are above removed ones into the gaps. New tiles drop in with <see cref="PlayMoveAnim"/> instead.</summary>
    Task PlayFallAnimation(HashSet<Vector2Int> removed) => Task.WhenAll(removed.Select(cell => cell.x).Distinct().SelectMany(x => DropColumn(x, removed)));

    List<Task> DropColumn(int x, HashSet<Vector2Int> removed)
    {
        var level = board.Level!;
        var falls = new List<Task>();
        int top = _emptyRows.GetValueOrDefault(x);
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
        _emptyRows[x] = top + holes;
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
        return Task.WhenAll(sliding, slide.isCreated ? FillBelow(start) : PlayFallAnimation([start]));
    }

    /// <summary>Fills the empty cells below the one from which a new tile slides away, because columns fill up from below.</summary>
    /// <param name="start">One of the empty cells at the top of its column. If they are in rows 0 to 4 and it is in row 2, rows 3 and 4 are filled.</param>
    Task FillBelow(Vector2Int start)
    {
        if (!_emptyRows.TryGetValue(start.x, out int emptyRows))
            return Task.CompletedTask;
        int firstRow = start.y + 1;
        _emptyRows[start.x] = firstRow;
        return Task.WhenAll(Enumerable.Range(0, emptyRows).Skip(firstRow).Select(y => PlayMoveAnim(new(start.x, y), offset: y + 1, isTransition: true)));
    }

    /// <summary>Fills all empty cells of a column. Nothing moves there afterwards, so the tiles bounce when they land.</summary>
    IEnumerable<Task> FillColumn(int x, int emptyRows) =>
        Enumerable.Range(0, emptyRows).Select(y => PlayMoveAnim(new(x, y), offset: emptyRows, isTransition: false));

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
