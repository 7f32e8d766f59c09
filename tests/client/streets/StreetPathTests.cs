using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests the search for paths through the streets.</summary>
public sealed class StreetPathTests : IDisposable
{
    /// <summary>The ground on which the streets of the town lie, in world units.</summary>
    static readonly RectF Town = new(-30, -6, 46, 23);

    readonly TestApp _app = StreetApp.Start();
    readonly Random _random = new(3);

    public void Dispose() => _app.Dispose();

    [Fact]
    public void SearchFindsAPathBetweenAllConnectedRoads()
    {
        foreach (var (seed, areConnected, path) in SearchRandomStreets(hasCrosswalks: false))
        {
            bool isFound = path.Count > 0;
            Assert.True(isFound == areConnected, $"In the random streets {seed}, roads are connected: {areConnected}, but a path is found: {isFound}.");
            AssertHasNoGaps(path);
        }
    }

    /// <summary>If a path would have to turn back on a crosswalk, there may be none. The search must end nevertheless.</summary>
    [Fact]
    public void SearchEndsIfStreetsHaveCrosswalks()
    {
        foreach (var (seed, areConnected, path) in SearchRandomStreets(hasCrosswalks: true))
        {
            Assert.True(areConnected || path.Count == 0, $"In the random streets {seed}, a path leads to a road that isn't connected.");
            AssertHasNoGaps(path);
        }
    }

    /// <summary>The vehicle must turn round to reach the other side of the street. The nearest place is a crosswalk, where turning isn't allowed.</summary>
    [Fact]
    public void VehicleTurnsRoundBeyondTheCrosswalk()
    {
        var streets = new CityBuilder();
        int west = streets.AddCrossroads(new(0, 0, 0));
        int crosswalk = streets.AddCrossroads(new(5, 0, 0), isCrosswalk: true);
        int east = streets.AddCrossroads(new(10, 0, 0));
        var street = streets[streets.AddRoad(west, crosswalk)]!;
        streets.AddRoad(crosswalk, east);
        App.Scenes.Persistent.Add(streets);
        Assert.True(((CrossroadsCityPolygon)streets[crosswalk]!.Polygon!).Crosswalk);

        var from = new CurvePoint(new(2, 0, -1), street.ToCurve()!, .5f);
        var to = new CurvePoint(new(2, 0, 1), street.ToCurve()!, .5f);
        var path = CityBuilderPathUtils.FindPath(MovableMoveType.Vehicle, from, to);
        // The vehicle turns round at the eastern end.
        Assert.Equal([streets[west], streets[crosswalk], streets[east], streets[crosswalk]], path.Select(road => road.StartNode));
    }

    [Theory]
    [InlineData(MovableMoveType.Vehicle)]
    [InlineData(MovableMoveType.Bicycle)]
    [InlineData(MovableMoveType.Pedestrian)]
    public void AllPositionsInTheTownCanBeReached(MovableMoveType moveType)
    {
        var streets = App.Scenes.Persistent.Add(_app.Await(GameSceneStreets.Build()));
        CurvePoint[] points = [.. Enumerable.Range(0, 25).Select(_ => streets.GetCurvePoint(moveType, PickPositionInTown()))];
        foreach (var from in points)
            foreach (var to in points)
            {
                var path = _app.Await(streets.GetPath(moveType, from, to));
                Assert.NotEmpty(path);
                Assert.True(Vector3.Distance(streets.GetPathPosition(moveType, from), path[0]) < .1f);
                Assert.True(Vector3.Distance(streets.GetPathPosition(moveType, to), path[^1]) < .1f);
                // The path has no jumps, not even at corners.
                for (int i = 1; i < path.Count; i++)
                    Assert.InRange(Vector3.Distance(path[i - 1], path[i]), 0, 1.5f);
            }
    }

    /// <summary>The game builds all streets while it loads, and several vehicles can search for a path in the same frame.</summary>
    [Fact]
    public void StreetsAreBuiltAndSearchedQuickly()
    {
        // In milliseconds. Both are at least nine times what a usual machine needs, so that slow ones stay below them.
        const double LongestRefresh = 200, LongestSearch = 2;
        var streets = TestStreets.CreateRandom(_random, crossroads: 60, roads: 140, hasCrosswalks: false);
        var roads = GetRoads(streets);
        Assert.InRange(CpuTime.Measure(streets.Refresh), 0, LongestRefresh);
        Assert.InRange(CpuTime.Measure(() => FindPath(roads[0], roads[^1])), 0, LongestSearch);

        void FindPath(Node from, Node to) =>
            CityBuilderPathUtils.IteratePath(MovableMoveType.Vehicle, TestStreets.PickPoint(_random, from), TestStreets.PickPoint(_random, to));
    }

    /// <summary>Searches for paths between random roads of many small street networks.</summary>
    /// <returns>For each search: the seed of the streets, whether any way connects the two roads, and the path, which is empty if none was found.</returns>
    static IEnumerable<(int Seed, bool AreConnected, IReadOnlyList<ICurve> Path)> SearchRandomStreets(bool hasCrosswalks)
    {
        for (int seed = 0; seed < 250; seed++)
        {
            var random = new Random(seed);
            var streets = TestStreets.CreateRandom(random, crossroads: random.Next(2, 14), roads: random.Next(1, 20), hasCrosswalks);
            var roads = GetRoads(streets);
            for (int search = 0; search < 20; search++)
            {
                Node from = roads[random.Next(roads.Length)], to = roads[random.Next(roads.Length)];
                var path = CityBuilderPathUtils.FindPath(
                    MovableMoveType.Vehicle, TestStreets.PickPoint(random, from), TestStreets.PickPoint(random, to));
                yield return (seed, AreConnected(from, to), path);
            }
        }
    }

    /// <summary>Checks that each road of a path begins where the previous one ends.</summary>
    static void AssertHasNoGaps(IReadOnlyList<ICurve> path)
    {
        for (int i = 1; i < path.Count; i++)
            Assert.Same(path[i - 1].EndNode, path[i].StartNode);
    }

    static Node[] GetRoads(CityBuilder streets) => [.. streets.Nodes.Where(node => node.type == Node.NodeType.RoadConnectionNode)];

    static bool AreConnected(Node from, Node to)
    {
        var reached = new HashSet<Node> { from };
        var open = new Queue<Node>(reached);
        while (open.TryDequeue(out var node))
            foreach (var neighbour in node.EnumerateConnections())
                if (reached.Add(neighbour!))
                    open.Enqueue(neighbour!);
        return reached.Contains(to);
    }

    Vector3 PickPositionInTown() => new(Town.X + _random.NextSingle() * Town.Width, 0, Town.Y + _random.NextSingle() * Town.Height);
}
