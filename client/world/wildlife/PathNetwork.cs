namespace Corvane.World;

/// <summary>Points connected by paths, and the number of animals at each point or on their way to it.</summary>
/// <param name="pairs">The paths, each as the indices of its two points. Animals can use them in both directions.</param>
sealed class PathNetwork(Vector3[] points, Vector2Int[] pairs)
{
    readonly ILookup<int, int> _neighbours = pairs
        .Concat(pairs.Select(pair => new Vector2Int(pair.y, pair.x)))
        .Distinct()
        .ToLookup(path => path.x, path => path.y);
    readonly int[] _pointsWeight = new int[points.Length];

    public IReadOnlyList<int> Weights => _pointsWeight;

    public Vector3 this[int point] => points[point];

    public void Enter(int point) => _pointsWeight[point]++;

    /// <summary>Moves an animal from its point to the neighbouring point with the fewest animals, and returns that point.</summary>
    /// <returns>The position and index of the new point. If no path leads away from the old one, the origin and 0.</returns>
    public (Vector3 Place, int Index) GetNewPoint(int from)
    {
        _pointsWeight[from]--;
        if (!_neighbours.Contains(from))
            return default;
        // The random number decides between points with equally few animals.
        int next = _neighbours[from].MinBy(point => (_pointsWeight[point], System.Random.Shared.Next()));
        Enter(next);
        return (points[next], next);
    }

    /// <summary>Returns a random position close to a point, so that animals don't always stop at exactly the same spot.</summary>
    public static Vector3 Near(Vector3 position)
    {
        Vector3 offset;
        do
            offset = new(MathUtils.RandomRange(2), MathUtils.RandomRange(2), MathUtils.RandomRange(2));
        while (offset.LengthSquared() > 1);
        return position + .1f * offset;
    }
}
