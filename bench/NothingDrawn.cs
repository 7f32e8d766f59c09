using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;

namespace Corvane.Bench;

/// <summary>Measures only the CPU time of frames: Mesa's graphics drivers then draw nothing. With other drivers, the times include drawing.</summary>
sealed class NothingDrawn : ManualConfig
{
    public NothingDrawn() => AddJob(Job.ShortRun.WithEnvironmentVariables(new("GALLIUM_NOOP", "true"), new("GALLIUM_THREAD", "0")));
}
