namespace Corvane;

/// <summary>The map of an expedition in a content file.</summary>
/// <remarks>
/// Its record contains the drawing ("map"), a table that tells which object each letter stands for ("signs"), and one square of each area ("areas").
/// "people" and "landmarks" are optional.
/// </remarks>
sealed class ExpeditionLand
{
    readonly PackNode _record;
    readonly List<ExpeditionMapObject> _objects;
    readonly Dictionary<Vector2Int, ExpeditionMapObject> _objectAt;

    /// <summary>The squares of each area, by the area's name.</summary>
    readonly Dictionary<string, OrderedHashSet<Vector2Int>> _areas;

    public ExpeditionLand(string name, PackNode record)
    {
        Name = name;
        _record = record;
        Drawing = new(Read("map"));
        var signs = PackTable.Rows(Read("signs")).ToDictionary(sign => sign["sign"]!.Text[0]);
        _objects = [.. CreateObjects(Drawing, signs)];
        _objectAt = _objects.SelectMany(mapObject => mapObject.Squares, (mapObject, square) => (square, mapObject)).ToDictionary();
        // Objects can be the borders of areas, so they must already exist.
        _areas = Read("areas").Members.ToDictionary(area => area.Key, area => FindArea(start: PackSimpleValues.Read<Vector2Int>(area.Value)));
    }

    public string Name { get; }
    public ExpeditionDrawing Drawing { get; }
    public IReadOnlyList<ExpeditionMapObject> Objects => _objects;

    /// <summary>The characters on the map: who, where, and between which goals of the expedition.</summary>
    public IEnumerable<PackNode> People => _record["people"] is { } people ? PackTable.Rows(people) : [];

    /// <summary>The objects that players can see before they have explored the land around them.</summary>
    public IEnumerable<ExpeditionMapObject> Landmarks => _record["landmarks"] is { } landmarks ? Find(landmarks) : [];

    /// <summary>Returns the object that covers a square, or null.</summary>
    public ExpeditionMapObject? GetObject(Vector2Int square) => _objectAt.GetValueOrDefault(square);

    /// <summary>Returns the objects that a content file refers to by name.</summary>
    /// <param name="node">
    /// The names, as an array or as one text with spaces between them. A name stands for all objects that have it, such as <c>hedge</c>, or for all
    /// objects of a kind in an area, such as <c>reedShore.driftLog</c>.
    /// </param>
    public IEnumerable<ExpeditionMapObject> Find(PackNode node)
    {
        var names = node.Kind == PackNodeKind.Array
            ? node.Items.Select(item => item.Text)
            : node.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return names.SelectMany(name =>
            FindByName(name) is { Count: > 0 } found ? found : throw new PackValueException(node, $"the map {Name} has no object '{name}'"));
    }

    List<ExpeditionMapObject> FindByName(string name) => name.Split('.') switch
    {
        [_] => _objects.FindAll(mapObject => mapObject.Name == name),
        [var area, var kind] when _areas.TryGetValue(area, out var squares) =>
            _objects.FindAll(mapObject => mapObject.Kind == kind && mapObject.Squares.Any(squares.Contains)),
        _ => [],
    };

    /// <summary>Creates the objects in a drawing.</summary>
    /// <param name="drawing">The drawing.</param>
    /// <param name="signs">For each letter, the kind and name of the object that it stands for.</param>
    static IEnumerable<ExpeditionMapObject> CreateObjects(ExpeditionDrawing drawing, Dictionary<char, PackNode> signs)
    {
        foreach (var squares in drawing.FindObjects())
        {
            char letter = drawing[squares[0]];
            if (!signs.TryGetValue(letter, out var sign))
                throw new PackValueException(drawing.GetSource(squares[0]), $"'{letter}' is missing in the map's 'signs'");
            yield return new(sign["thing"]!.Text, sign["name"]?.Text, squares, sign);
        }
    }

    /// <summary>Returns the squares of the area around the start square. The area ends at walls and at objects marked as a border.</summary>
    OrderedHashSet<Vector2Int> FindArea(Vector2Int start)
    {
        return Drawing.FindConnected(start, square => !Drawing.IsWall(square) && !IsBorder(square));

        bool IsBorder(Vector2Int square) => GetObject(square)?.Sign["border"]?.Text == "true";
    }

    PackNode Read(string member) => _record[member] ?? throw new PackValueException(_record, $"the map {Name} needs '{member}'");
}
