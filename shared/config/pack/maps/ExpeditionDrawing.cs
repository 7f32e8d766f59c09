namespace Corvane;

/// <summary>The drawing of an expedition's map in a content file: rows of letters, with one letter for each square.</summary>
/// <remarks>
/// Capital letters and digits are buildings, which cover all adjacent squares with the same letter. All letters without a meaning of their own
/// are obstacles, which cover one square.
/// </remarks>
sealed class ExpeditionDrawing
{
    /// <summary>The letters for water, rock and dense forest, which the player can't enter.</summary>
    const string Walls = "~^*";

    /// <summary>The letters for meadow, road and sand. The build draws them according to the legend in <c>ExpeditionGround</c>.</summary>
    const string OpenGround = ".=,";

    /// <summary>The letter for the square where the player arrives.</summary>
    const char LandingLetter = '@';

    static readonly Vector2Int[] Sides = [new(0, -1), new(-1, 0), new(1, 0), new(0, 1)];

    readonly PackNode _source;

    /// <param name="source">The array with the rows.</param>
    public ExpeditionDrawing(PackNode source)
    {
        _source = source;
        Rows = [.. source.Items.Select(row => row.Text)];
        if (Rows.Count == 0 || Rows.Any(row => row.Length != Rows[0].Length))
            throw new PackValueException(source, "all rows of a map must have the same length");
        if (Width > ExpeditionSceneData.MostSquares)
            throw new PackValueException(source, $"a map can't be wider than {ExpeditionSceneData.MostSquares} squares");
        Landing = Squares.Where(square => this[square] == LandingLetter).ToArray() is [var landing]
            ? landing
            : throw new PackValueException(source, $"a map needs exactly one landing, marked {LandingLetter}");
    }

    public IReadOnlyList<string> Rows { get; }
    public int Width => Rows[0].Length;
    public int Height => Rows.Count;

    /// <summary>The square where the player arrives on the map.</summary>
    public Vector2Int Landing { get; }

    /// <summary>All squares, column by column. Profiles store hashes that depend on the order of the objects, so this order must stay.</summary>
    public IEnumerable<Vector2Int> Squares => new RectInt(0, 0, Width, Height).Cells;

    public char this[Vector2Int square] => Rows[square.y][square.x];

    public bool IsWall(Vector2Int square) => Walls.Contains(this[square]);

    /// <summary>Returns the row that contains a square, for error messages.</summary>
    public PackNode GetSource(Vector2Int square) => _source.Items[square.y];

    /// <summary>Returns the squares of each building and obstacle. The first of them has the lowest coordinates.</summary>
    public IEnumerable<IReadOnlyList<Vector2Int>> FindObjects()
    {
        var covered = new HashSet<Vector2Int>();
        foreach (var first in Squares)
        {
            char letter = this[first];
            bool isGround = IsWall(first) || OpenGround.Contains(letter) || letter == LandingLetter;
            if (isGround || covered.Contains(first))
                continue;
            bool isBuilding = char.IsUpper(letter) || char.IsDigit(letter);
            Vector2Int[] squares = isBuilding ? [.. FindConnected(first, square => this[square] == letter)] : [first];
            covered.UnionWith(squares);
            yield return squares;
        }
    }

    /// <summary>Returns the start square and all open squares that are connected to it, the start first.</summary>
    public OrderedHashSet<Vector2Int> FindConnected(Vector2Int start, Func<Vector2Int, bool> isOpen)
    {
        var found = new OrderedHashSet<Vector2Int> { start };
        var todo = new Queue<Vector2Int>([start]);
        while (todo.TryDequeue(out var square))
            foreach (var next in GetNeighbours(square))
                if (isOpen(next) && found.Add(next))
                    todo.Enqueue(next);
        return found;
    }

    /// <summary>Returns the up to four squares that share a side with the given one.</summary>
    public IEnumerable<Vector2Int> GetNeighbours(Vector2Int square) =>
        Sides.Select(side => square + side).Where(next => next.x >= 0 && next.y >= 0 && next.x < Width && next.y < Height);
}
