using BenchmarkDotNet.Attributes;
using Corvane.Games;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>Measures three calculations on an expedition's map of 200 x 200 cells, without obstacles. The limit for each is 10 ms.</summary>
/// <remarks>The calculations are a path from corner to corner, the fog of war around a cell, and the clouds over the map.</remarks>
[ShortRunJob, MemoryDiagnoser]
public class ExpeditionMap
{
    const int Side = 200;

    TestApp _app = null!;
    ExpeditionSceneGrid _grid = null!;

    [GlobalSetup]
    public void Open()
    {
        _app = TestApp.Start();
        _grid = CreateGrid();
    }

    [GlobalCleanup]
    public void Close() => _app.Dispose();

    [Benchmark]
    public int Walk()
    {
        Vector2Int start = new(0, 0);
        // The worst case: the start is expensive to enter, so the search, which begins at the goal, visits all other cells first.
        return GridHelper.FindPath(start, new(Side - 1, Side - 1), cell => cell != start && _grid.InGrid(cell) ? 0 : GridHelper.Closed).Length;
    }

    [Benchmark]
    public int Reveal() => new FogOfWar(CreateGrid(), passSize: 2, frontierSize: 4).Reveal(new(Side / 2, Side / 2)).Count;

    [Benchmark]
    public int Clouds() =>
        new CloudClusters(_grid.gridRect, cell => _grid[cell].HasClouds ? CloudClusters.Thickness.Thick : CloudClusters.Thickness.None).Refresh().Come.Count;

    static ExpeditionSceneGrid CreateGrid() => new(new(0, 0, Side, Side), _ => true);
}
