namespace Corvane.World;

/// <summary>Points connected by paths, and the number of animals that have chosen each point as their next target.</summary>
/// <param name="pairs">The paths, each as the indices of its two points. Animals can use them in both directions.</param>
sealed class PathNetwork(Vector3[] points, Vector2Int[] pairs)
{
    readonly Dictionary<int, int[]> _neighbours = pairs
        .SelectMany(pair => new[] { (From: pair.x, To: pair.y), (From: pair.y, To: pair.x) })
        .Distinct()
        .GroupBy(path => path.From, path => path.To)
        .ToDictionary(paths => paths.Key, paths => paths.ToArray());
    readonly int[] _animals = new int[points.Length];

    public IReadOnlyList<int> AnimalCounts => _animals;

    public Vector3 this[int point] => points[point];

    /// <summary>Counts an animal that starts at a point. Afterwards, only <see cref="GetNewPoint"/> moves it.</summary>
    public void Enter(int point) => _animals[point]++;

    /// <summary>Moves an animal from its point to the neighbouring one with the fewest animals. Returns the position and index of the new point.</summary>
    public (Vector3 Place, int Index) GetNewPoint(int from)
    {
        _animals[from]--;
        // A group with hardly any room can have a single point and no paths. Its animals move to the origin, which is the centre of the group.
        if (!_neighbours.TryGetValue(from, out int[]? neighbours))
            return default;
        (int Animals, int Order, int Point) best = (int.MaxValue, 0, 0);
        foreach (int point in neighbours)
        {
            // The random number decides between points with equally few animals. MinBy would allocate memory.
            var candidate = (_animals[point], System.Random.Shared.Next(), point);
            if (candidate.CompareTo(best) < 0)
                best = candidate;
        }
        Enter(best.Point);
        return (points[best.Point], best.Point);
    }

    /// <summary>Returns a random position around a point, at most .1 away, so that animals don't always stop at exactly the same spot.</summary>
    public static Vector3 Near(Vector3 position)
    {
        Vector3 offset;
        do
            offset = new(MathUtils.RandomRange(2), MathUtils.RandomRange(2), MathUtils.RandomRange(2));
        while (offset.LengthSquared() > 1);
        return position + .1f * offset;
    }
}
