namespace Corvane.Bake.Streets;

/// <summary>Crossroads and the streets between them. Points count in cells of the farm.</summary>
/// <remarks>
/// The game looks for the street before a house by the nearest node: a crossroads, or the middle of a street. On a long
/// street that may be one behind the house, so the street gets a joint where the house stands.
/// </remarks>
sealed class StreetPlan
{
    /// <summary>Of all crossroads. Streets begin at their rims.</summary>
    const float Radius = .65f;

    /// <summary>From crossroads to crossroads: some street has to be left between them.</summary>
    const float ShortestStreet = 2 * Radius + .4f;

    readonly List<(Vector2 At, string Surface)> _crossroads = [];
    readonly List<(int From, int To)> _streets = [];

    public StreetPlan(LandData land)
    {
        _crossroads.AddRange(land.crossroads.Select(crossroads => (crossroads.position, "crossroads")));
        _streets.AddRange(land.streets.Select(street => (Find(street.from), Find(street.to))));

        int Find(string name) => Array.FindIndex(land.crossroads, crossroads => crossroads.name == name);
    }

    /// <param name="place">Where a building stands.</param>
    /// <param name="hasCrosswalk">One crosses the street before it safely.</param>
    public void AddWayTo(Vector2 place, bool hasCrosswalk)
    {
        int nearest = Enumerable.Range(0, _streets.Count).MinBy(street => Vector2.Distance(PointBefore(place, street), place));
        if (hasCrosswalk || !Leads(place, nearest))
            Divide(nearest, PointBefore(place, nearest), hasCrosswalk ? "crosswalk" : "joint");
    }

    /// <summary>As the game reads them: first the crossroads, then the streets.</summary>
    /// <param name="first">Number of the first node.</param>
    /// <param name="kind">Stands before the names of their surfaces.</param>
    public IEnumerable<object> GetNodes(int first, string kind)
    {
        for (int i = 0; i < _crossroads.Count; i++)
        {
            int[] streets = [.. Enumerable.Range(0, _streets.Count).Where(other => _streets[other].From == i || _streets[other].To == i)];
            yield return new { surf = kind + _crossroads[i].Surface, position = ToGame(_crossroads[i].At), connections = streets.Select(other => first + _crossroads.Count + other) };
        }
        foreach (var (from, to) in _streets)
        {
            // A third of the street makes its curve run evenly.
            var way = _crossroads[to].At - _crossroads[from].At;
            var tangent = ToGame(Vector2.Normalize(way) * (way.Length() - 2 * Radius) / 3);
            yield return new { surf = kind + "street", points = new[] { tangent, -tangent }, connections = new[] { first + from, first + to } };
        }
    }

    /// <summary>The game finds this street from there.</summary>
    bool Leads(Vector2 place, int street)
    {
        var (from, to) = _streets[street];
        float nearest = _crossroads.Min(crossroads => Vector2.Distance(crossroads.At, place));
        float nearestMiddle = _streets.Min(other => Vector2.Distance(Middle(other), place));
        return nearestMiddle < nearest
            ? Vector2.Distance(Middle(_streets[street]), place) <= nearestMiddle
            : MathF.Min(Vector2.Distance(_crossroads[from].At, place), Vector2.Distance(_crossroads[to].At, place)) <= nearest;
    }

    void Divide(int street, Vector2 at, string surface)
    {
        var (from, to) = _streets[street];
        if (MathF.Min(Vector2.Distance(_crossroads[from].At, at), Vector2.Distance(_crossroads[to].At, at)) < ShortestStreet)
            return;
        _crossroads.Add((at, surface));
        _streets[street] = (from, _crossroads.Count - 1);
        _streets.Add((_crossroads.Count - 1, to));
    }

    Vector2 Middle((int From, int To) street) => (_crossroads[street.From].At + _crossroads[street.To].At) / 2;

    Vector2 PointBefore(Vector2 place, int street)
    {
        Vector2 from = _crossroads[_streets[street].From].At, way = _crossroads[_streets[street].To].At - from;
        return from + way * Math.Clamp(Vector2.Dot(place - from, way) / way.LengthSquared(), 0, 1);
    }

    /// <summary>The farm's y runs towards the viewer, the game's z away from it.</summary>
    static Vector3 ToGame(Vector2 cells) => new(cells.X, 0, -cells.Y);
}
