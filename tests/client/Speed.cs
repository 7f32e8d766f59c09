using System.Diagnostics;

namespace Corvane.Client.Tests;

/// <summary>How fast something is. Others may be at work on the machine: the best of many tries counts, and no time in which only they ran.</summary>
static class Speed
{
    /// <returns>Milliseconds.</returns>
    public static double Of(Action action) => Enumerable.Range(0, 20).Min(_ =>
    {
        long start = Stopwatch.GetTimestamp();
        var used = Environment.CpuUsage.TotalTime;
        action();
        double elapsed = Stopwatch.GetElapsedTime(start).TotalMilliseconds, ran = (Environment.CpuUsage.TotalTime - used).TotalMilliseconds;
        // Some systems count it in steps that are longer than the action.
        return ran > 0 ? Math.Min(elapsed, ran) : elapsed;
    });
}
