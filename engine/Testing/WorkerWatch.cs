using System.Diagnostics;

namespace Engine.Testing;

/// <summary>Holds a test's frames back while workers are busy: its clock would run ahead of what they load.</summary>
static class WorkerWatch
{
    const double MostSeconds = 2;

    /// <summary>In which whatever the test runner has just begun ends.</summary>
    const double SettlingSeconds = .1;

    /// <summary>Threads that are always busy, such as the test runner's own, and those that never end.</summary>
    static int s_othersBusy = int.MaxValue;

    /// <summary>To be called before the first test lets anybody work: who is busy all the time then belongs to the test runner.</summary>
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
            // This thread never rests here. Where the process hardly gets to run even so, the workers don't either.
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
