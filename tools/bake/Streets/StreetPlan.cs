namespace Corvane.Bake.Streets;

/// <summary>The town's crossroads and the streets between them. All positions and lengths are in farm cells.</summary>
/// <remarks>
/// The game finds the street in front of a house by looking for the nearest node: a crossroads, or the middle of a street. If
/// the street is long, the nearest node may belong to a street behind the house. The build then divides the street with a joint,
/// which is another node, in front of the house.
/// </remarks>
sealed class StreetPlan
{
    /// <summary>The radius of a crossroads. Streets begin at its edge.</summary>
    const float Radius = .65f;

    /// <summary>The minimum distance between the centres of two crossroads. It leaves a short piece of street between them.</summary>
    const float ShortestStreet = 2 * Radius + .4f;

    readonly List<(Vector2 At, string Surface)> _crossroads = [];
    readonly List<(int From, int To)> _streets = [];

    public StreetPlan(LandData land)
    {
        _crossroads.AddRange(land.crossroads.Select(crossroads => (crossroads.position, "crossroads")));
        _streets.AddRange(land.streets.Select(street => (Find(street.from), Find(street.to))));

        int Find(string name) => Array.FindIndex(land.crossroads, crossroads => crossroads.name == name);
    }

    /// <summary>Divides the street in front of a building if it needs a crosswalk, or if the game would otherwise assign it to another street.</summary>
    /// <param name="building">The position of the building.</param>
    /// <param name="hasCrosswalk">Whether to add a crosswalk in front of the building.</param>
    public void ConnectBuilding(Vector2 building, bool hasCrosswalk)
    {
        int nearest = Enumerable.Range(0, _streets.Count).MinBy(street => Vector2.Distance(NearestPoint(building, street), building));
        if (hasCrosswalk || !IsFoundFrom(building, nearest))
            Divide(nearest, NearestPoint(building, nearest), hasCrosswalk ? "crosswalk" : "joint");
    }

    /// <summary>Returns the crossroads and then the streets, as nodes in the game's format.</summary>
    /// <param name="first">The index that the first of these nodes will have in the game's list of nodes.</param>
    /// <param name="kind">The start of the surfaces' names, such as <c>bicycle:</c>.</param>
    public IEnumerable<object> GetNodes(int first, string kind)
    {
        for (int i = 0; i < _crossroads.Count; i++)
        {
            int[] streets = [.. Enumerable.Range(0, _streets.Count).Where(other => _streets[other].From == i || _streets[other].To == i)];
            yield return new
            {
                surf = kind + _crossroads[i].Surface,
                position = ToGame(_crossroads[i].At),
                connections = streets.Select(other => first + _crossroads.Count + other)
            };
        }
        foreach (var (from, to) in _streets)
        {
            // Tangents of a third of the street's length make positions along its curve evenly spaced.
            var line = _crossroads[to].At - _crossroads[from].At;
            var tangent = ToGame(Vector2.Normalize(line) * (line.Length() - 2 * Radius) / 3);
            yield return new { surf = kind + "street", points = new[] { tangent, -tangent }, connections = new[] { first + from, first + to } };
        }
    }

    /// <summary>Whether the game finds this street when it looks for the one in front of a building.</summary>
    bool IsFoundFrom(Vector2 building, int street)
    {
        var (from, to) = _streets[street];
        float nearest = _crossroads.Min(crossroads => Vector2.Distance(crossroads.At, building));
        float nearestMiddle = _streets.Min(other => Vector2.Distance(Middle(other), building));
        return nearestMiddle < nearest
            ? Vector2.Distance(Middle(_streets[street]), building) <= nearestMiddle
            : MathF.Min(Vector2.Distance(_crossroads[from].At, building), Vector2.Distance(_crossroads[to].At, building)) <= nearest;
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

    Vector2 NearestPoint(Vector2 building, int street)
    {
        Vector2 from = _crossroads[_streets[street].From].At, line = _crossroads[_streets[street].To].At - from;
        return from + line * Math.Clamp(Vector2.Dot(building - from, line) / line.LengthSquared(), 0, 1);
    }

    /// <summary>Converts a position from farm cells, whose y axis points towards the viewer, to the world, whose z axis points away from it.</summary>
    static Vector3 ToGame(Vector2 cells) => new(cells.X, 0, -cells.Y);
}
