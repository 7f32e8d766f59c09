namespace Corvane.World;

/// <summary>Places that are joined by ways, and how many animals stand at each or are on their way there.</summary>
/// <param name="points">The places.</param>
/// <param name="pairs">Ways, each with the two places that it joins.</param>
sealed class WaysBetweenPoints(Vector3[] points, Vector2Int[] pairs)
{
    readonly List<int>[] _ways = [.. points.Select((_, point) => pairs.Where(pair => pair.x == point).Select(pair => pair.y).Concat(pairs.Where(pair => pair.y == point).Select(pair => pair.x)).Distinct().ToList())];
    readonly int[] _pointsWeight = new int[points.Length];

    public IReadOnlyList<int> Weights => _pointsWeight;

    public Vector3 this[int point] => points[point];

    public void Enter(int point) => _pointsWeight[point]++;

    /// <summary>Leaves a place for one of its emptiest neighbours, so that the animals spread out.</summary>
    public (Vector3 Place, int Index) GetNewPoint(int from)
    {
        _pointsWeight[from]--;
        int best = -1, found = 0;
        foreach (int next in _ways[from])
        {
            if (next == best || best >= 0 && _pointsWeight[next] > _pointsWeight[best])
                continue;
            found = best >= 0 && _pointsWeight[next] == _pointsWeight[best] ? found + 1 : 1;
            // Each of the equally empty ones has the same chance.
            if (System.Random.Shared.Next(found) == 0)
                best = next;
        }
        if (best < 0)
            return default;
        _pointsWeight[best]++;
        return (points[best], best);
    }

    /// <summary>Never quite the same spot twice.</summary>
    public static Vector3 Near(Vector3 place)
    {
        Vector3 offset;
        do
            offset = new(MathUtils.RandomRange(2), MathUtils.RandomRange(2), MathUtils.RandomRange(2));
        while (offset.LengthSquared() > 1);
        return place + .1f * offset;
    }
}
