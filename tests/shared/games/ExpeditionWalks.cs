namespace Corvane.Tests;

/// <summary>The shortest paths from the avatar to all squares that it can reach now.</summary>
sealed class ExpeditionWalks
{
    /// <summary>The distance to objects that the avatar can't reach.</summary>
    public const int Unreachable = int.MaxValue;

    readonly Dictionary<Vector2Int, int> _steps = [];

    /// <summary>The square before each square on the path to it.</summary>
    readonly Dictionary<Vector2Int, Vector2Int> _previous = [];

    public ExpeditionWalks(SimulatedExpeditionMap map)
    {
        _steps[map.Avatar] = 0;
        var queue = new Queue<Vector2Int>([map.Avatar]);
        while (queue.TryDequeue(out var square))
            foreach (var next in SimulatedExpeditionMap.GetNeighbours(square))
                if (map.IsReachable(next) && _steps.TryAdd(next, _steps[square] + 1))
                {
                    _previous[next] = square;
                    queue.Enqueue(next);
                }
    }

    /// <summary>Returns the number of steps to the nearest square beside an object, or <see cref="Unreachable"/>.</summary>
    public int GetDistance(ExpeditionObject thing) => GetReachedNeighbours(thing).Select(square => _steps[square]).DefaultIfEmpty(Unreachable).Min();

    /// <summary>Returns the squares from the avatar to the nearest one beside an object, including both.</summary>
    public List<Vector2Int> GetPath(ExpeditionObject thing) => Trace(GetReachedNeighbours(thing).MinBy(square => _steps[square]), _previous);

    /// <summary>Returns the path that a search has found to a square.</summary>
    /// <param name="previous">The square before each square on the path to it. The squares where the search began aren't included.</param>
    public static List<Vector2Int> Trace(Vector2Int end, Dictionary<Vector2Int, Vector2Int> previous)
    {
        List<Vector2Int> path = [end];
        while (previous.TryGetValue(path[^1], out var square))
            path.Add(square);
        path.Reverse();
        return path;
    }

    IEnumerable<Vector2Int> GetReachedNeighbours(ExpeditionObject thing) =>
        thing.Squares.SelectMany(SimulatedExpeditionMap.GetNeighbours).Where(_steps.ContainsKey);
}
