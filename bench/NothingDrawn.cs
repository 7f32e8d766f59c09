using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;

namespace Corvane.Bench;

/// <summary>Measures our own time for a frame: a driver that draws nothing stands in for a graphics card.</summary>
sealed class NothingDrawn : ManualConfig
{
    public NothingDrawn() => AddJob(Job.ShortRun.WithEnvironmentVariables(new("GALLIUM_NOOP", "true"), new("GALLIUM_THREAD", "0")));
}
