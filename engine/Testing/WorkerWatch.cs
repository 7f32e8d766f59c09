using System.Diagnostics;

namespace Engine.Testing;

/// <summary>Delays the frames of a test while worker threads are busy, because the test's clock would otherwise run ahead of what they load.</summary>
static class WorkerWatch
{
    const double MostSeconds = 2;

    /// <summary>The seconds of processor time during which <see cref="Begin"/> counts busy threads. Short work of the test runner ends within this time.</summary>
    const double SettlingSeconds = .1;

    /// <summary>The number of threads that are always busy, such as those of the test runner. Frames don't wait for them.</summary>
    static int s_othersBusy = int.MaxValue;

    /// <summary>Counts the threads that the test runner keeps busy. Must be called before the first test starts any work.</summary>
    public static void Begin()
    {
        if (s_othersBusy != int.MaxValue)
            return;
        var used = Environment.CpuUsage.TotalTime;
        do
            s_othersBusy = Math.Min(s_othersBusy, CountBusy());
        while ((Environment.CpuUsage.TotalTime - used).TotalSeconds < SettlingSeconds);
    }

    public static void WaitUntilIdle()
    {
        if (IsIdle())
            return;
        long start = Stopwatch.GetTimestamp();
        var used = Environment.CpuUsage.TotalTime;
        while (!IsIdle())
        {
            // Gives up only if this process also had enough processor time. If it hardly got any, its workers didn't either.
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > MostSeconds && (Environment.CpuUsage.TotalTime - used).TotalSeconds > MostSeconds)
            {
                s_othersBusy = CountBusy();
                return;
            }
            Thread.Sleep(0);
        }
    }

    static bool IsIdle()
    {
        int busy = CountBusy();
        s_othersBusy = Math.Min(s_othersBusy, busy);
        return busy == s_othersBusy && ThreadPool.PendingWorkItemCount == 0;
    }

    static int CountBusy()
    {
        ThreadPool.GetMaxThreads(out int most, out _);
        ThreadPool.GetAvailableThreads(out int free, out _);
        return most - free;
    }
}
