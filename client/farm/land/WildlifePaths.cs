namespace Corvane.Farm;

/// <summary>Calculates where wild animals move: between which places on the ground, and along which curves.</summary>
static class WildlifePaths
{
    /// <summary>The minimum number of places between which the animals of a group move.</summary>
    const int MinPlaces = 7;

    /// <summary>Finds places for the animals of a group. Returns fewer than <see cref="MinPlaces"/> if there is hardly any room.</summary>
    /// <param name="radius">The radius of the group's area, in cells.</param>
    /// <param name="isOpen">Returns whether an animal can be at a position relative to the centre of the area.</param>
    public static Vector2[] FindPlaces(float radius, Func<Vector2, bool> isOpen)
    {
        Vector2[] places = [];
        for (int pointCount = MinPlaces; places.Length < MinPlaces && pointCount < 10 * MinPlaces; pointCount++)
            places = [.. Spread(pointCount, radius).Where(isOpen)];
        return places;
    }

    /// <summary>Connects each place with two others to which the animals can move: the nearest ones, if possible without an obstacle halfway.</summary>
    /// <returns>Pairs of indices of places.</returns>
    public static Vector2Int[] Connect(Vector2[] places, Func<Vector2, bool> isOpen)
    {
        IEnumerable<int> GetNeighbours(int index) => Enumerable.Range(0, places.Length)
            .Where(other => other != index)
            .OrderBy(other => isOpen((places[index] + places[other]) / 2) ? 0 : 1)
            .ThenBy(other => Vector2.Distance(places[index], places[other]))
            .Take(2);
        return [.. Enumerable.Range(0, places.Length).SelectMany(GetNeighbours, (index, other) => new Vector2Int(index, other))];
    }

    /// <summary>Returns points that fill a circle evenly, from its centre outwards. Each is turned by the golden angle from the previous one.</summary>
    static IEnumerable<Vector2> Spread(int count, float radius) =>
        Enumerable.Range(0, count).Select(i => MathF.Sqrt((i + .5f) / count) * radius * new Vector2(MathF.Cos(i * 2.4f), MathF.Sin(i * 2.4f)));

    /// <summary>Returns a smooth curve through the points, with a control point before and after each of them.</summary>
    public static Vector3[] WithTangents(Vector3[] line, bool isLoop) => [.. line.SelectMany((point, i) =>
    {
        int last = line.Length - 1;
        var before = line[i > 0 ? i - 1 : isLoop ? last : 0];
        var after = line[i < last ? i + 1 : isLoop ? 0 : last];
        var slope = (after - before) / 6;
        return new[] { point - slope, point, point + slope };
    })];
}
