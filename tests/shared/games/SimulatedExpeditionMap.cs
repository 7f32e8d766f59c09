namespace Corvane.Tests;

/// <summary>Keeps track of what a simulated player can reach and see on the map of an expedition.</summary>
/// <remarks>All positions are in squares. A square consists of several cells, in which the game measures.</remarks>
sealed class SimulatedExpeditionMap
{
    static readonly Vector2Int[] Directions = [new(0, -1), new(-1, 0), new(1, 0), new(0, 1)];

    readonly ExpeditionSceneData _data;
    readonly Dictionary<SceneId, ExpeditionObject> _objects = [];
    readonly Dictionary<Vector2Int, ExpeditionObject> _objectsBySquare = [];
    readonly HashSet<Vector2Int> _reachable = [];
    readonly HashSet<ExpeditionObject> _visible = [];

    public SimulatedExpeditionMap(ExpeditionSceneData data)
    {
        _data = data;
        foreach (var group in data.places)
            foreach (var id in group.ids)
                Add(new(id, group.entity));
        Avatar = new(data.avatarSpawn.x / ExpeditionSceneData.SquareCells, data.avatarSpawn.y / ExpeditionSceneData.SquareCells);
        Explore([Avatar]);
    }

    /// <summary>The square on which the avatar stands.</summary>
    public Vector2Int Avatar { get; set; }

    /// <summary>All squares that the avatar can reach.</summary>
    public IReadOnlyCollection<Vector2Int> Reachable => _reachable;

    public bool IsReachable(Vector2Int square) => _reachable.Contains(square);

    public static IEnumerable<Vector2Int> GetNeighbours(Vector2Int square) => Directions.Select(direction => square + direction);

    /// <summary>Returns the first cell of a square.</summary>
    public static Vector2Int ToCell(Vector2Int square) => new(square.x * ExpeditionSceneData.SquareCells, square.y * ExpeditionSceneData.SquareCells);

    public ExpeditionObject GetObject(SceneIdRef reference) => _objects[reference.id];

    public ExpeditionObject? GetObjectAt(Vector2Int square) => _objectsBySquare.GetValueOrDefault(square);

    /// <summary>Returns whether an object is beside a reachable square. Clouds cover all others.</summary>
    public bool IsVisible(ExpeditionObject thing) => _visible.Contains(thing);

    /// <summary>Returns whether the avatar could walk on a square if it got there.</summary>
    public bool IsFree(Vector2Int square) => IsGround(square) && GetObjectAt(square) is null or { IsOpen: true };

    /// <summary>Returns whether the avatar could walk on a square without the object that may be there.</summary>
    public bool IsGround(Vector2Int square) => _data.IsPassable(ToCell(square));

    /// <summary>Lets the avatar walk where an object is, and reveals what is behind it.</summary>
    public void Open(ExpeditionObject thing)
    {
        thing.IsOpen = true;
        Explore(thing.Squares);
    }

    void Add(ExpeditionObject thing)
    {
        _objects.Add(thing.Id, thing);
        foreach (var square in thing.Squares)
            _objectsBySquare[square] = thing;
    }

    /// <summary>Marks everything that can be reached from some squares as reachable, and the objects beside it as visible.</summary>
    void Explore(IEnumerable<Vector2Int> start)
    {
        var queue = new Queue<Vector2Int>(start.Where(IsFree));
        _reachable.UnionWith(queue);
        while (queue.TryDequeue(out var square))
            foreach (var next in GetNeighbours(square))
                if (GetObjectAt(next) is { IsOpen: false } thing)
                    _visible.Add(thing);
                else if (IsFree(next) && _reachable.Add(next))
                    queue.Enqueue(next);
    }
}
