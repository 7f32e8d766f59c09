using System.Diagnostics;

namespace Engine.Testing;

/// <summary>Delays the frames of a test while worker threads are busy, because the test's clock would otherwise run on before their work is done.</summary>
static class WorkerWatch
{
    /// <summary>How long a frame waits for busy workers before it gives up: at least this many seconds of real time, and as many of processor time.</summary>
    const double MostSeconds = 2;

    /// <summary>How long <see cref="Begin"/> counts busy threads, in seconds of processor time. Tasks that end sooner aren't counted.</summary>
    const double SettlingSeconds = .1;

    /// <summary>The number of threads that are always busy, such as the test runner's. Frames don't wait for them. <c>int.MaxValue</c> until counted.</summary>
    static int s_othersBusy = int.MaxValue;

    /// <summary>Counts the test runner's busy threads, so that <see cref="WaitUntilIdle"/> ignores them. Call this before the first test starts work.</summary>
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
        var wait = new SpinWait();
        while (!IsIdle())
        {
            // Sleeps between most checks, which leaves the processor to the workers and to other test processes.
            if (Stopwatch.GetElapsedTime(start).TotalSeconds <= MostSeconds)
            {
                wait.SpinOnce(sleep1Threshold: 15);
                continue;
            }
            // Gives up only if this process also got enough processor time. Otherwise, its workers may simply not have run yet.
            if ((Environment.CpuUsage.TotalTime - used).TotalSeconds > MostSeconds)
            {
                s_othersBusy = CountBusy();
                return;
            }
            // No longer sleeps. Blocked workers use no processor time, so without this loop's own use, the condition above would never be true.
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
