using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;

namespace Corvane.Bench;

/// <summary>Measures how long a new process takes to load the configuration, which delays each start of the game. The limit is 300 ms.</summary>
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

    /// <summary>Loads the configuration, checks all records and builds the map of all items.</summary>
    [Benchmark]
    public Task LoadPack() => _core.Load(_pack);
}
