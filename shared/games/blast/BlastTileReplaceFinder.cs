namespace Corvane;

/// <summary>Fills the gaps on a puzzle board after tiles were removed.</summary>
/// <remarks>
/// Tiles above a gap fall down. Gaps below an obstacle are filled from the side, and new tiles from above fill the rest. Row 0 is at the top.
/// </remarks>
sealed class BlastTileReplaceFinder
{
    readonly BlastLevel _level;
    readonly BlastField _field;
    readonly List<BlastTileReplacedInfo> _replaced = [];

    /// <summary>The gaps below obstacles, by row.</summary>
    readonly OrderedHashSet<Vector2Int>?[] _gaps;

    /// <summary>The row of the topmost obstacle in each column. For columns without obstacles, the height of the board.</summary>
    readonly int[] _topObstacles;

    /// <summary>The results of <see cref="FindPath"/> by their target. They are valid for one gap only, because the board changes then.</summary>
    readonly Dictionary<Vector2Int, PathData?> _paths = [];

    BlastTileReplaceFinder(BlastLevel level)
    {
        _level = level;
        _field = level.field!;
        _gaps = new OrderedHashSet<Vector2Int>?[_field.height];
        _topObstacles = [.. Enumerable.Range(0, _field.width).Select(FindTopObstacle)];
    }

    /// <summary>Removes tiles from the board and fills the gaps.</summary>
    /// <returns>The tiles that have moved from the side into gaps below obstacles.</returns>
    public static List<BlastTileReplacedInfo> ReplaceRemoved(BlastLevel level, List<Vector2Int> removed)
    {
        var columns = new OrderedHashSet<int>();
        foreach (var position in removed)
        {
            level.field![position] = BlastTile.Empty;
            columns.Add(position.x);
        }
        foreach (int column in columns)
            FallTiles(level, column);
        var finder = new BlastTileReplaceFinder(level);
        finder.FillFromSides();
        finder.FillFromAbove();
        return finder._replaced;
    }

    /// <summary>Moves the tiles in a column down into the gaps. Tiles can't fall past an obstacle.</summary>
    static void FallTiles(BlastLevel level, int column)
    {
        var field = level.field!;
        int free = field.height - 1;
        for (int y = free; y >= 0; y--)
        {
            var tile = field[column, y];
            if (tile.IsEmpty)
                continue;
            if (!level.CanMoveTile(new(column, y)))
                free = y;
            else if (y != free)
                Move(field, new(column, y), new(column, free));
            free--;
        }
    }

    /// <summary>Moves a tile into another cell. The effects stay in their cells.</summary>
    static void Move(BlastField field, Vector2Int from, Vector2Int to)
    {
        field[to] = field[to].WithPiece(field[from]);
        field[from] = field[from].WithPiece(BlastTile.Empty);
    }

    int FindTopObstacle(int x)
    {
        for (int y = 0; y < _field.height; y++)
            if (!_level.CanMoveTile(new(x, y)))
                return y;
        return _field.height;
    }

    /// <summary>Fills the gaps below obstacles, which tiles can't reach by falling straight down.</summary>
    void FillFromSides()
    {
        for (int x = 0; x < _field.width; x++)
            for (int y = _field.height - 1; y > _topObstacles[x]; y--)
                if (_field[x, y].IsEmpty)
                    AddGap(new(x, y));

        // The bottom row has the highest index. It comes first, because filling a gap can only open new gaps further up.
        for (int row = _field.height - 1; row >= 0; row--)
            foreach (var gap in _gaps[row] ?? [])
                if (_field[gap].IsEmpty)
                    Fill(gap);
    }

    /// <summary>Moves a tile from the side into a gap, if one can reach it. The tiles above its old cell fall down.</summary>
    void Fill(Vector2Int gap)
    {
        _paths.Clear();
        if (FindPath(gap) is not { } path)
            return;
        var points = path.Points;
        _replaced.Add(new(gap, points, path.NeedCreateTile));
        var start = points[0];
        if (path.NeedCreateTile)
            _field[start] = _field[start].WithPiece(_level.CreateRandomTile());
        Move(_field, start, gap);
        FallTiles(_level, start.x);
        // If the tile came from below an obstacle, the tiles between them have moved down. That leaves a new gap below the obstacle.
        if (_topObstacles[start.x] < start.y && FindNearestGap(start) is { } opened)
            AddGap(opened);
    }

    void FillFromAbove()
    {
        for (int x = 0; x < _field.width; x++)
            for (int y = _topObstacles[x] - 1; y >= 0; y--)
                if (_field[x, y].IsEmpty)
                    _field[x, y] = _field[x, y].WithPiece(_level.CreateRandomTile());
    }

    void AddGap(Vector2Int gap) => (_gaps[gap.y] ??= new()).Add(gap);

    /// <summary>Returns the first empty cell of the column from this position upwards, or null if there is none.</summary>
    Vector2Int? FindNearestGap(Vector2Int position)
    {
        for (int y = position.y; y >= 0; y--)
            if (_field[position.x, y].IsEmpty)
                return new(position.x, y);
        return null;
    }

    /// <summary>Returns the shortest path by which a tile can reach a cell from the left or the right, or null if there is none.</summary>
    PathData? FindPath(Vector2Int position)
    {
        if (!_paths.TryGetValue(position, out var path))
        {
            path = GetPreferredPath(right: FindPathFromSide(position, 1), left: FindPathFromSide(position, -1));
            _paths[position] = path;
        }
        return path;
    }

    /// <summary>Returns the shorter path. If both are equally long, returns the one from the right, unless it needs a new tile.</summary>
    static PathData? GetPreferredPath(PathData? right, PathData? left)
    {
        if (right == null || left == null)
            return right ?? left;
        if (right.Length != left.Length)
            return right.Length < left.Length ? right : left;
        return right.NeedCreateTile ? left : right;
    }

    /// <summary>Returns the shortest path by which a tile can reach a cell from one side, or null if there is none.</summary>
    /// <param name="position">The cell to which the path leads.</param>
    /// <param name="direction">1 for the right side, -1 for the left.</param>
    PathData? FindPathFromSide(Vector2Int position, int direction)
    {
        int above = position.y - 1;
        int column = position.x + direction;
        if (above < 0 || column < 0 || column >= _field.width)
            return null;

        var diagonal = new Vector2Int(column, above);
        if (!_level.CanMoveTile(diagonal))
        {
            // An obstacle blocks this side, so the tile must come straight from above.
            var straight = new Vector2Int(position.x, above);
            return _field[straight].IsEmpty ? FindPathThrough(straight) : null;
        }
        if (!_field[diagonal].IsEmpty)
            return new(diagonal, null, NeedCreateTile: false);
        bool canFallFromAbove = _topObstacles[column] >= above;
        return canFallFromAbove ? new(diagonal, null, NeedCreateTile: true) : FindPathThrough(diagonal);
    }

    /// <summary>Returns the shortest path whose last step leads through an empty cell, or null if no tile can reach that cell.</summary>
    PathData? FindPathThrough(Vector2Int cell) => FindPath(cell) is { } before ? new(cell, before, before.NeedCreateTile) : null;

    /// <summary>The path of a tile into a gap, as a linked list that begins at the gap.</summary>
    /// <param name="Last">The last cell before the gap.</param>
    /// <param name="Before">The path to that cell, or null if the tile starts there.</param>
    /// <param name="NeedCreateTile">Whether a new tile must be created at the start of the path.</param>
    sealed record PathData(Vector2Int Last, PathData? Before, bool NeedCreateTile)
    {
        public int Length { get; } = 1 + (Before?.Length ?? 0);

        /// <summary>The cells through which the tile moves, in order. The gap that it fills isn't included.</summary>
        public List<Vector2Int> Points
        {
            get
            {
                List<Vector2Int> points = Before?.Points ?? [];
                points.Add(Last);
                return points;
            }
        }
    }
}
