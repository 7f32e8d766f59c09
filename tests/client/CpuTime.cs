using System.Diagnostics;

namespace Corvane.Client.Tests;

/// <summary>Measures how long an action takes, even if other programs are using the processor.</summary>
static class CpuTime
{
    /// <summary>Runs the action 20 times and returns the shortest duration in milliseconds. Time in which only other programs ran doesn't count.</summary>
    public static double Measure(Action action) => Enumerable.Range(0, 20).Min(_ =>
    {
        long start = Stopwatch.GetTimestamp();
        var used = Environment.CpuUsage.TotalTime;
        action();
        double elapsed = Stopwatch.GetElapsedTime(start).TotalMilliseconds, ran = (Environment.CpuUsage.TotalTime - used).TotalMilliseconds;
        // Some systems count processor time in steps that are longer than the action. Then the measured processor time can be 0.
        return ran > 0 ? Math.Min(elapsed, ran) : elapsed;
    });
}
