using System.Diagnostics;

namespace Corvane.Client.Tests;

/// <summary>How fast something is. Others may be at work on the machine, so the best of many tries counts.</summary>
static class Speed
{
    /// <returns>Milliseconds.</returns>
    public static double Of(Action action) => Enumerable.Range(0, 20).Min(_ =>
    {
        long start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    });
}
