namespace Corvane.Gui.Games;

// The holes of a move close: pieces fall, slide in below obstacles, and new ones drop in from above.
public abstract partial class BlastScreen
{
    /// <summary>Joints have to be found anew.</summary>
    bool _isParted;

    /// <summary>Something in a cell has changed, or begins or ends a movement.</summary>
    public void PartPieces() => _isParted = true;

    /// <summary>The pointer is over a cell, or over none. The block that a tap would take is lit.</summary>
    public void PointAt(BlastTileView? view)
    {
        var group = new List<Vector2Int>();
        if (view != null && Level is { IsStarted: true, moves: > 0, field: { } field } level && GetPosition(_field.IndexOf(view)) is var position && level.CanRemove(field[position], position))
            if (level.GetTileData(position) is BlastBonusTileData)
                group.Add(position);
            else
                field.CollectSameNeighbors(field[position].Id, position, group);
        foreach (var (_, cell) in Level?.field?.TilesAndPositions ?? [])
            GetView(cell)?.IsLit = group.Contains(cell);
    }

    /// <summary>Equal pieces that touch and don't move against each other are one block.</summary>
    public void LateUpdate()
    {
        if (!_isParted || Level?.field is not { } field)
            return;
        _isParted = false;
        foreach (var (_, position) in field.TilesAndPositions)
        {
            if (GetView(position) is not { } view)
                continue;
            var joints = Kit.PieceTileShape.Sides.None;
            int side = 1;
            for (int y = -1; y <= 1; y++)
                for (int x = -1; x <= 1; x++)
                {
                    if (x == 0 && y == 0)
                        continue;
                    if (GetView(position + new Vector2Int(x, y)) is { } other && view.IsJoined(other))
                        joints |= (Kit.PieceTileShape.Sides)side;
                    side <<= 1;
                }
            view.ShowJoints(Kit.PieceTileShape.Whole(joints), isNews: State == StateType.Removing);
        }
    }

    /// <summary>Each step begins when the one before is over, so that nothing passes through what is still in its way. Taps are taken again as soon as only new pieces are missing.</summary>
    async Task PlaySettling(HashSet<Vector2Int> removed, List<BlastTileReplacedInfo> replaced)
    {
        // By column: how many cells at its top are still to be filled.
        var missing = new OrderedDictionary<int, int>();
        using (LockField())
        {
            await PlayFallAnimation(removed, missing);
            var wave = new List<Task>();
            var starts = new HashSet<Vector2Int>();
            int row = -1;
            foreach (var slide in replaced.OrderByDescending(slide => slide.position.y))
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
