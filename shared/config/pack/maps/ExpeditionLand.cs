using System.Collections.ObjectModel;
using System.Globalization;

namespace Corvane;

/// <summary>The map of an expedition. The content file draws it with one letter per square.</summary>
sealed class ExpeditionLand
{
    /// <summary>The letters for water, rock and dense forest, which the player can't enter.</summary>
    const string Walls = "~^*";

    /// <summary>The letters for squares without an object: walls, several kinds of open ground, and the landing.</summary>
    const string WithoutObject = Walls + ".=,@";

    const char Entry = '@';

    static readonly Vector2Int[] Sides = [new(0, -1), new(-1, 0), new(1, 0), new(0, 1)];

    readonly PackNode _record;
    readonly Dictionary<Vector2Int, ExpeditionMapObject> _at = [];
    readonly Dictionary<char, PackNode> _signs;

    public ExpeditionLand(string name, PackNode record)
    {
        Name = name;
        _record = record;
        Rows = [.. Read("map").Items.Select(row => row.Text)];
        if (Rows.Count == 0 || Rows.Any(row => row.Length != Rows[0].Length))
            throw new PackValueException(Read("map"), "all rows of a map must have the same length");
        if (Width > ExpeditionSceneData.MostSquares)
            throw new PackValueException(Read("map"), $"a map can't be wider than {ExpeditionSceneData.MostSquares} squares");
        // The objects need the signs, and the areas at the end need the objects.
        _signs = PackTable.Rows(Read("signs")).ToDictionary(sign => sign["sign"]!.Text[0]);
        FindObjects();
        Landing = Squares.Where(square => this[square] == Entry).ToArray() is [var landing]
            ? landing
            : throw new PackValueException(Read("map"), "a map needs exactly one landing, marked @");
        foreach (var (area, start) in Read("areas").Members)
            AssignArea(area, (Vector2Int)PackSimpleValues.Reader(typeof(Vector2Int))!(start));
    }

    public string Name { get; }
    public IReadOnlyList<string> Rows { get; }
    public int Width => Rows[0].Length;
    public int Height => Rows.Count;

    /// <summary>The square where the player arrives on the map.</summary>
    public Vector2Int Landing { get; }

    public List<ExpeditionMapObject> Objects { get; } = [];

    public IEnumerable<PackNode> People => _record["people"] is { } people ? PackTable.Rows(people) : [];

    public IEnumerable<ExpeditionMapObject> Landmarks => _record["landmarks"] is { } landmarks ? Find(landmarks) : [];

    IEnumerable<Vector2Int> Squares => new RectInt(0, 0, Width, Height).Cells.Select(cell => new Vector2Int(cell.x, cell.y));

    char this[Vector2Int square] => Rows[square.y][square.x];

    public bool IsWall(Vector2Int square) => Walls.Contains(this[square]);

    /// <summary>Returns the objects that a content file refers to by name.</summary>
    /// <param name="node">
    /// The names, as an array or as one text with spaces between them. A name stands for one object, such as <c>tent</c>, or for all
    /// objects of a kind in an area, such as <c>reedShore.driftLog</c>.
    /// </param>
    public IEnumerable<ExpeditionMapObject> Find(PackNode node)
    {
        foreach (string name in (node.Kind == PackNodeKind.Array
            ? node.Items.Select(item => item.Text)
            : node.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries)))
        {
            var found = name.Split('.') switch
            {
                [_] => Objects.FindAll(mapObject => mapObject.Name == name),
                [var area, var kind] => Objects.FindAll(mapObject => mapObject.Area == area && mapObject.Kind == kind),
                _ => [],
            };
            if (found.Count == 0)
                throw new PackValueException(node, $"the map {Name} has no object '{name}'");
            foreach (var mapObject in found)
                yield return mapObject;
        }
    }

    /// <summary>Checks that the player can reach every square after clearing all obstacles and building all bridges.</summary>
    /// <param name="isBuilding">Returns whether the objects of a kind are buildings that the player can't walk over.</param>
    public void Check(Func<string, bool> isBuilding)
    {
        var reached = FindConnected(Landing, CanWalk);
        foreach (var square in Squares)
            if (!IsWall(square) && !reached.Contains(square) && !IsBesideReached(square))
                throw new PackValueException(
                    Read("map").Items[square.y],
                    string.Create(CultureInfo.InvariantCulture, $"the player can't reach square {square.x} of this row"));

        bool CanWalk(Vector2Int square) => !IsWall(square) && !(_at.TryGetValue(square, out var mapObject) && isBuilding(mapObject.Kind));

        // The player uses buildings from the squares next to them.
        bool IsBesideReached(Vector2Int square) =>
            _at.TryGetValue(square, out var mapObject) && mapObject.Squares.Any(part => GetNeighbours(part).Any(reached.Contains));
    }

    void FindObjects()
    {
        foreach (var square in Squares)
        {
            char letter = this[square];
            if (WithoutObject.Contains(letter) || _at.ContainsKey(square))
                continue;
            if (!_signs.TryGetValue(letter, out var sign))
                throw new PackValueException(Read("map").Items[square.y], $"'{letter}' is missing in the map's 'signs'");
            // Capital letters and digits are buildings, which cover all adjacent squares with the same letter.
            List<Vector2Int> squares = char.IsUpper(letter) || char.IsDigit(letter) ? [.. FindConnected(square, other => this[other] == letter)] : [square];
            var mapObject = new ExpeditionMapObject(sign["thing"]!.Text, sign["name"]?.Text, new ReadOnlyCollection<Vector2Int>(squares), sign);
            Objects.Add(mapObject);
            foreach (var part in squares)
                _at.Add(part, mapObject);
        }
    }

    /// <summary>Assigns an area to all objects around the start square. The area ends at walls and at objects marked as a border.</summary>
    void AssignArea(string area, Vector2Int start)
    {
        foreach (var square in FindConnected(start, other => !IsWall(other) && !IsBorder(other)))
            if (_at.TryGetValue(square, out var mapObject))
                mapObject.Area = area;

        bool IsBorder(Vector2Int square) => _at.TryGetValue(square, out var mapObject) && mapObject.Sign["border"]?.Text == "true";
    }

    /// <summary>Returns the start square and all open squares that are connected to it, the start first.</summary>
    OrderedHashSet<Vector2Int> FindConnected(Vector2Int start, Func<Vector2Int, bool> isOpen)
    {
        var found = new OrderedHashSet<Vector2Int> { start };
        var todo = new Queue<Vector2Int>([start]);
        while (todo.TryDequeue(out var square))
            foreach (var next in GetNeighbours(square))
                if (isOpen(next) && found.Add(next))
                    todo.Enqueue(next);
        return found;
    }

    IEnumerable<Vector2Int> GetNeighbours(Vector2Int square) =>
        Sides.Select(side => square + side).Where(next => next.x >= 0 && next.y >= 0 && next.x < Width && next.y < Height);

    PackNode Read(string member) => _record[member] ?? throw new PackValueException(_record, $"the map {Name} needs '{member}'");
}
