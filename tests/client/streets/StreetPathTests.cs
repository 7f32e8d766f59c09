using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class StreetPathTests : IDisposable
{
    readonly TestApp _app = StreetApp.Start();
    readonly Random _random = new(3);

    public void Dispose() => _app.Dispose();

    /// <summary>If only the way back must be shortened, the way there gets exactly the time that it takes.</summary>
    [Fact]
    public void ScooterDrivesTheWholePathIfThereIsJustEnoughTime()
    {
        const float Speed = 2.3f;
        for (int i = 0; i < 100; i++)
        {
            Vector3[] path = [.. Enumerable.Range(0, 60).Select(_ => new Vector3(_random.NextSingle(), 0, _random.NextSingle()))];
            Assert.Equal(path, new ShortPath(path, Speed, Utils.GetMoveDuration(path, Speed)).StartPath);
        }
    }

    /// <summary>The random streets have rings, islands and dead ends. The search must always end, even if paths would need to turn on a crosswalk.</summary>
    [Fact]
    public void PathSearchEndsAndFindsAllConnectedRoads()
    {
        for (int graph = 0; graph < 500; graph++)
        {
            bool hasCrosswalks = graph % 2 == 0;
            var streets = RandomStreets(_random.Next(2, 14), _random.Next(1, 20), hasCrosswalks);
            Node[] roads = [.. streets.Nodes.Where(node => node.type == Node.NodeType.RoadConnectionNode)];
            for (int search = 0; search < 20; search++)
            {
                Node from = roads[_random.Next(roads.Length)], to = roads[_random.Next(roads.Length)];
                var path = CityBuilderPathUtils.FindPath(MovableMoveType.Vehicle, PointOn(from), PointOn(to));
                if (path.Count > 0 || !hasCrosswalks)
                    Assert.Equal(AreConnected(from, to), path.Count > 0);
                for (int i = 1; i < path.Count; i++)
                    Assert.Same(path[i - 1].EndNode, path[i].StartNode);
            }
        }
    }

    /// <summary>The vehicle must turn round to reach the other side of the street. The nearest place is a crosswalk, where turning isn't allowed.</summary>
    [Fact]
    public void PathNeverTurnsBackOnACrosswalk()
    {
        var streets = new CityBuilder();
        int[] ends = [.. new[] { "crossroads", "crosswalk", "crossroads" }
            .Select((surface, i) => streets.AddNode(new(i * 5, 0, 0), StreetApp.Surface(surface), reset: false))];
        int first = Join(streets, ends[0], ends[1]), second = Join(streets, ends[1], ends[2]);
        App.Scenes.Persistent.Add(streets);
        Assert.True(((CrossroadsCityPolygon)streets[ends[1]]!.Polygon!).Crosswalk);

        // The vehicle turns round at the end of the second street.
        var path = CityBuilderPathUtils.FindPath(
            MovableMoveType.Vehicle,
            new(new(2, 0, -1), streets[first]!.ToCurve()!, .5f),
            new(new(2, 0, 1), streets[first]!.ToCurve()!, .5f));
        Assert.Equal([streets[ends[0]], streets[ends[1]], streets[ends[2]], streets[ends[1]]], path.Select(curve => curve.StartNode));
        Assert.NotEqual(0, second);
    }

    /// <summary>Searches for paths between random positions in the town.</summary>
    [Theory]
    [InlineData(MovableMoveType.Vehicle)]
    [InlineData(MovableMoveType.Bicycle)]
    [InlineData(MovableMoveType.Pedestrian)]
    public void AllPositionsInTheTownCanBeReached(MovableMoveType moveType)
    {
        var streets = App.Scenes.Persistent.Add(_app.Await(GameSceneStreets.Build()));
        CurvePoint[] points = [.. Enumerable.Range(0, 25)
            .Select(_ => streets.GetCurvePoint(moveType, new Vector3(_random.NextSingle() * 46 - 30, 0, _random.NextSingle() * 23 - 6)))];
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

    /// <summary>Two paths lead to the third node, and one of them is much longer. No path leads to the last node.</summary>
    [Fact]
    public void PathGraphFindsTheShortestPath()
    {
        PathNode CreateNode(float x, float z, params int[] connections) => new() { position = new(x, 0, z), connections = connections };
        var graph =
            new PathGraph { nodes = [CreateNode(0, 0, 1, 3), CreateNode(1, 0, 0, 2), CreateNode(2, 0, 1, 3), CreateNode(1, 5, 0, 2), CreateNode(9, 9)] };

        Assert.Equal([graph.nodes[0], graph.nodes[1], graph.nodes[2]], graph.FindPath(graph.nodes[0], graph.nodes[2]));
        Assert.Empty(graph.FindPath(graph.nodes[0], graph.nodes[4]));
    }

    /// <summary>The game builds all streets while it loads, and several vehicles can search for a path in the same frame.</summary>
    [Fact]
    public void StreetsAreBuiltAndSearchedQuickly()
    {
        var streets = RandomStreets(60, 140, hasCrosswalks: false);
        Node[] roads = [.. streets.Nodes.Where(node => node.type == Node.NodeType.RoadConnectionNode)];
        Assert.InRange(CpuTime.Measure(streets.Refresh), 0, 200);
        Assert.InRange(CpuTime.Measure(() => CityBuilderPathUtils.IteratePath(MovableMoveType.Vehicle, PointOn(roads[0]), PointOn(roads[^1]))), 0, 2);
    }

    CityBuilder RandomStreets(int crossroads, int roads, bool hasCrosswalks)
    {
        var streets = new CityBuilder();
        for (int i = 0; i < crossroads; i++)
            streets.AddNode(
                new(_random.NextSingle() * 40, 0, _random.NextSingle() * 40),
                StreetApp.Surface(hasCrosswalks && _random.Next(2) == 0 ? "crosswalk" : "crossroads"),
                reset: false);
        for (int i = 0; i < roads; i++)
        {
            int from = _random.Next(crossroads), to = _random.Next(crossroads - 1);
            Join(streets, from, to < from ? to : to + 1);
        }
        streets.Rebuild(forceRebuild: true, CityBuilder.VisibleModes.All);
        return streets;
    }

    static int Join(CityBuilder streets, int from, int to)
    {
        int road = streets.AddNode(default, StreetApp.Surface("street"), reset: false);
        foreach (int end in (ReadOnlySpan<int>)[from, to])
        {
            streets[road]!.AddConnection(end, streets[end]!);
            streets[end]!.AddConnection(road, streets[road]!);
        }
        streets[road]!.Reset(streets);
        return road;
    }

    CurvePoint PointOn(Node road) => new(new(_random.NextSingle() * 40, 0, _random.NextSingle() * 40), road.ToCurve()!, _random.NextSingle());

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
}
