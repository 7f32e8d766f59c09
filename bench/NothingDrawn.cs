using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;

namespace Corvane.Bench;

/// <summary>Measures only the CPU time of frames. A graphics driver that draws nothing replaces the real one.</summary>
sealed class NothingDrawn : ManualConfig
{
    public NothingDrawn() => AddJob(Job.ShortRun.WithEnvironmentVariables(new("GALLIUM_NOOP", "true"), new("GALLIUM_THREAD", "0")));
}
