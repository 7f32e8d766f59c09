namespace Corvane.World;

/// <summary>Points connected by paths, and the number of animals at each point or on their way to it.</summary>
/// <remarks>Each path is a pair of the indices of its points.</remarks>
sealed class PathNetwork(Vector3[] points, Vector2Int[] pairs)
{
    readonly List<int>[] _paths = [.. points.Select((_, point) => pairs
        .Where(pair => pair.x == point)
        .Select(pair => pair.y)
        .Concat(pairs.Where(pair => pair.y == point).Select(pair => pair.x))
        .Distinct()
        .ToList())];
    readonly int[] _pointsWeight = new int[points.Length];

    public IReadOnlyList<int> Weights => _pointsWeight;

    public Vector3 this[int point] => points[point];

    public void Enter(int point) => _pointsWeight[point]++;

    /// <summary>Moves an animal from its point to the neighbouring point with the fewest animals, and returns that point.</summary>
    public (Vector3 Place, int Index) GetNewPoint(int from)
    {
        _pointsWeight[from]--;
        int best = -1, found = 0;
        foreach (int next in _paths[from])
        {
            if (next == best || best >= 0 && _pointsWeight[next] > _pointsWeight[best])
                continue;
            found = best >= 0 && _pointsWeight[next] == _pointsWeight[best] ? found + 1 : 1;
            // If several points have equally few animals, each has the same chance.
            if (System.Random.Shared.Next(found) == 0)
                best = next;
        }
        if (best < 0)
            return default;
        _pointsWeight[best]++;
        return (points[best], best);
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
