namespace Corvane.Client.Tests;

public sealed class PathGraphTests
{
    /// <summary>Two paths lead from the start to the end, and one of them is much longer. No path leads to the island.</summary>
    [Fact]
    public void PathGraphFindsTheShortestPath()
    {
        PathNode start = new() { position = new(0, 0, 0), connections = [1, 3] };
        PathNode shortcut = new() { position = new(1, 0, 0), connections = [0, 2] };
        PathNode end = new() { position = new(2, 0, 0), connections = [1, 3] };
        PathNode detour = new() { position = new(1, 0, 5), connections = [0, 2] };
        PathNode island = new() { position = new(9, 0, 9) };
        // The connections are indices in this list.
        var graph = new PathGraph { nodes = [start, shortcut, end, detour, island] };

        Assert.Equal([start, shortcut, end], graph.FindPath(start, end));
        Assert.Empty(graph.FindPath(start, island));
    }
}
