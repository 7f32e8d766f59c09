namespace Corvane.Bake.Land;

/// <summary>The kind of ground in a square of an expedition's map.</summary>
enum Surface { Meadow, Path, Sand, Water, Rock, Wood }

/// <summary>The ground of an expedition. Each letter of its map is a square, as large as a farm cell.</summary>
/// <remarks>Beyond the map, the ground continues as at the map's edge.</remarks>
sealed class ExpeditionMap
{
    /// <summary>The number of additional squares on each side of the map. The camera sees farther than the player can go.</summary>
    const int Margin = 26;

    /// <summary>The longest gap of meadow, in squares, that still counts as part of a path.</summary>
    const int Overgrown = 3;

    static readonly (int X, int Y)[] Sides = [(1, 0), (-1, 0), (0, 1), (0, -1)], Lines = [(1, 0), (0, 1), (1, 1), (1, -1)];

    readonly IReadOnlyList<string> _rows;
    readonly IReadOnlyDictionary<char, Surface> _legend;
    readonly Dictionary<(int, int), Surface> _below = [];
    readonly HashSet<(int, int)> _built = [];

    /// <param name="rows">The rows of the map, from north to south. All have the same length.</param>
    /// <param name="legend">The kind of ground for each letter. All other letters are objects that stand on the ground.</param>
    public ExpeditionMap(IReadOnlyList<string> rows, IReadOnlyDictionary<char, Surface> legend)
    {
        (_rows, _legend) = (rows, legend);
        Squares = new(0, 0, rows[0].Length, rows.Count);
        Reach = new(-Margin, -Margin, Squares.width + 2 * Margin, Squares.height + 2 * Margin);
        foreach (var square in Squares.Cells)
            if (!legend.ContainsKey(rows[square.y][square.x]) && !_below.ContainsKey((square.x, square.y)))
                LayBelow(square.x, square.y);
        (Water, Rock, Path, Sand, Wood) = (Find(Surface.Water), Find(Surface.Rock), new(Reach, IsPath), Find(Surface.Sand), Find(Surface.Wood));
        Peak = new(Reach, (x, y) => this[x, y] == Surface.Rock && Sides.All(side => this[x + side.X, y + side.Y] == Surface.Rock));
    }

    /// <summary>The bounds of the map, in squares.</summary>
    public RectInt Squares { get; }

    /// <summary>All squares of the ground, including those beyond the edges of the map.</summary>
    public RectInt Reach { get; }

    public Shape Water { get; }
    public Shape Rock { get; }

    /// <summary>The rock squares that have rock on all four sides.</summary>
    public Shape Peak { get; }
    public Shape Path { get; }
    public Shape Sand { get; }
    public Shape Wood { get; }

    public Surface this[int x, int y]
    {
        get
        {
            (x, y) = (Math.Clamp(x, 0, Squares.width - 1), Math.Clamp(y, 0, Squares.height - 1));
            return _legend.TryGetValue(_rows[y][x], out var surface) ? surface : _below[(x, y)];
        }
    }

    /// <summary>Whether a large object, such as a building or a bridge, covers one of the four squares around a corner.</summary>
    public bool IsBuilt(int x, int y) =>
        _built.Contains((x, y)) || _built.Contains((x - 1, y)) || _built.Contains((x, y - 1)) || _built.Contains((x - 1, y - 1));

    Shape Find(Surface surface) => new(Reach, (x, y) => this[x, y] == surface);

    bool IsPath(int x, int y)
    {
        return this[x, y] == Surface.Path
            || this[x, y] == Surface.Meadow && Lines.Any(line => SquaresToPath(line.X, line.Y) + SquaresToPath(-line.X, -line.Y) <= Overgrown + 1);

        int SquaresToPath(int stepX, int stepY)
        {
            int count = 1;
            while (count <= Overgrown && this[x + stepX * count, y + stepY * count] == Surface.Meadow)
                count++;
            return this[x + stepX * count, y + stepY * count] == Surface.Path ? count : 99;
        }
    }

    /// <summary>Determines the ground below an object. Water or a path continues below large objects, such as bridges; otherwise it is meadow.</summary>
    void LayBelow(int x, int y)
    {
        char letter = _rows[y][x];
        List<(int X, int Y)> squares = [(x, y)];
        var around = new HashSet<Surface>();
        for (int i = 0; i < squares.Count; i++)
            foreach (var side in Sides)
            {
                var next = (X: squares[i].X + side.X, Y: squares[i].Y + side.Y);
                if (!Squares.Contains(new(next.X, next.Y)) || squares.Contains(next))
                    continue;
                if (_legend.TryGetValue(_rows[next.Y][next.X], out var surface))
                    around.Add(surface);
                else if (_rows[next.Y][next.X] == letter && !char.IsLower(letter))
                    squares.Add(next);
            }
        if (squares.Count > 1)
            _built.UnionWith(squares);
        foreach (var square in squares)
            _below[square] = squares.Count == 1 ? Surface.Meadow
                : around.Contains(Surface.Water) ? Surface.Water
                : around.Contains(Surface.Path) ? Surface.Path
                : Surface.Meadow;
    }
}
