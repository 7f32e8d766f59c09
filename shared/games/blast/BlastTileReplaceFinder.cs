namespace Corvane;

/// <summary>Fills the gaps on a puzzle board after tiles were removed.</summary>
/// <remarks>
/// Tiles above a gap fall down. Gaps below an obstacle are filled from the side, and new tiles from above fill the rest.
/// </remarks>
sealed class BlastTileReplaceFinder
{
    readonly BlastLevel _level;
    readonly BlastField _field;
    readonly List<BlastTileReplacedInfo> _replaced = [];

    /// <summary>The gaps below obstacles, by row.</summary>
    readonly OrderedHashSet<Vector2Int>?[] _holes;

    /// <summary>The row of the topmost obstacle in each column. For columns without obstacles, the height of the board.</summary>
    readonly int[] _topObstacles;

    /// <summary>A cache for <see cref="FindPath(Vector2Int)"/>, cleared for each gap.</summary>
    readonly Dictionary<Vector2Int, PathData?> _known = [];

    BlastTileReplaceFinder(BlastLevel level)
    {
        _level = level;
        _field = level.field!;
        _holes = new OrderedHashSet<Vector2Int>?[_field.height];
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

    void FillFromSides()
    {
        for (int x = 0; x < _field.width; x++)
            for (int y = _field.height - 1; y > _topObstacles[x]; y--)
                if (_field[x, y].IsEmpty)
                    AddHole(new(x, y));

        // The bottom row has the highest index. It comes first, because filling a gap can only open new gaps further up.
        for (int row = _field.height - 1; row >= 0; row--)
            foreach (var hole in _holes[row] ?? [])
                if (_field[hole].IsEmpty)
                    Fill(hole);
    }

    void Fill(Vector2Int hole)
    {
        _known.Clear();
        if (FindPath(hole) is not { } path)
            return;
        var points = path.Points;
        _replaced.Add(new(hole, points, path.NeedCreateTile));
        var start = points[0];
        if (path.NeedCreateTile)
            _field[start] = _field[start].WithPiece(_level.CreateRandomTile());
        Move(_field, start, hole);
        FallTiles(_level, start.x);
        if (_topObstacles[start.x] < start.y && FindNearestHole(start) is { } opened)
            AddHole(opened);
    }

    void FillFromAbove()
    {
        for (int x = 0; x < _field.width; x++)
            for (int y = Math.Min(_topObstacles[x], _field.height) - 1; y >= 0; y--)
                if (_field[x, y].IsEmpty)
                    _field[x, y] = _field[x, y].WithPiece(_level.CreateRandomTile());
    }

    void AddHole(Vector2Int hole) => (_holes[hole.y] ??= new()).Add(hole);

    Vector2Int? FindNearestHole(Vector2Int position)
    {
        for (int y = position.y; y >= 0; y--)
            if (_field[position.x, y].IsEmpty)
                return new(position.x, y);
        return null;
    }

    /// <summary>Returns the shortest path by which a tile can reach a cell from the left or the right, or null if there is none.</summary>
    /// <remarks>Of two equally long paths, prefers the one from the right, unless a new tile would have to be created for it.</remarks>
    PathData? FindPath(Vector2Int position)
    {
        if (_known.TryGetValue(position, out var known))
            return known;
        var right = FindPath(position, 1);
        var left = FindPath(position, -1);
        return _known[position] = right == null || left == null ? right ?? left
            : right.Length != left.Length ? right.Length < left.Length ? right : left
            : right.NeedCreateTile ? left : right;
    }

    /// <summary>Returns the shortest path by which a tile can reach a cell from one side, or null if there is none.</summary>
    /// <remarks>The last step leads diagonally down into the cell, or straight down if the diagonal cell contains an obstacle.</remarks>
    /// <param name="position">The cell to which the path leads.</param>
    /// <param name="direction">1 for the right side, -1 for the left.</param>
    PathData? FindPath(Vector2Int position, int direction)
    {
        int above = position.y - 1, column = position.x + direction;
        if (above < 0 || column < 0 || column >= _field.width)
            return null;
        var next = new Vector2Int(column, above);
        if (!_level.CanMoveTile(next))
        {
            next = new(position.x, above);
            if (!_field[next].IsEmpty)
                return null;
        }
        else if (!_field[next].IsEmpty || _topObstacles[column] >= above)
            return new(next, null, _field[next].IsEmpty);
        return FindPath(next) is { } before ? new(next, before, before.NeedCreateTile) : null;
    }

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
