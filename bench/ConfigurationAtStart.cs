using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;

namespace Corvane.Bench;

/// <summary>Each start of the game waits for the configuration, with nothing compiled yet: under 300 ms.</summary>
[SimpleJob(RunStrategy.ColdStart, launchCount: 5, warmupCount: 0, iterationCount: 1)]
public class ConfigurationAtStart
{
    CorvaneSharedLogic _core = null!;
    byte[] _pack = null!;

    [GlobalSetup]
    public async Task Prepare()
    {
        _core = await BenchedLogic.Start();
        _pack = ShippedConfiguration.Read();
    }

    /// <summary>With the check of the whole set and the first map of all items.</summary>
    [Benchmark]
    public Task LoadPack() => _core.Load(_pack);
}
