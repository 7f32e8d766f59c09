using BenchmarkDotNet.Attributes;
using Corvane.Games;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>On the largest map of an expedition, with nothing on it: a walk from corner to corner, a look around, and the clouds that change with it, each at most 10 ms.</summary>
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
        // Who walks stands in their own way, so that the whole map is searched.
        return GridHelper.FindPath(start, new(Side - 1, Side - 1), cell => cell != start && _grid.InGrid(cell) ? 0 : GridHelper.Closed).Length;
    }

    [Benchmark]
    public int Reveal() => new FogOfWar(CreateGrid(), passSize: 2, frontierSize: 4).Reveal(new(Side / 2, Side / 2)).Count;

    [Benchmark]
    public int Clouds() => new CloudClusters(_grid.gridRect, cell => _grid[cell].HasClouds ? CloudClusters.Thickness.Thick : CloudClusters.Thickness.None).Refresh().Come.Count;

    static ExpeditionSceneGrid CreateGrid() => new(new(0, 0, Side, Side), _ => true);
}
