using System.Diagnostics;

namespace Corvane.Client.Tests;

/// <summary>How fast something is. Others may be at work on the machine, so the best of many tries counts.</summary>
static class Speed
{
    /// <returns>Milliseconds.</returns>
    public static double Of(Action action)
    {
        double best = double.MaxValue;
        for (int i = 0; i < 20; i++)
        {
            long start = Stopwatch.GetTimestamp();
            action();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return best;
    }
}
