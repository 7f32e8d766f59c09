using System.Diagnostics;

namespace Engine.Testing;

/// <summary>Holds a test's frames back while workers are busy: its clock would run ahead of what they load.</summary>
sealed class WorkerWatch
{
    const double MostSeconds = 2;

    /// <summary>Threads that were busy before the test began, such as the test runner's own, and those that never end.</summary>
    int _othersBusy = CountBusy();

    public void WaitUntilIdle()
    {
        if (IsIdle())
            return;
        long start = Stopwatch.GetTimestamp();
        while (!IsIdle())
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > MostSeconds)
            {
                _othersBusy = CountBusy();
                return;
            }
            Thread.Sleep(0);
        }
    }

    bool IsIdle()
    {
        int busy = CountBusy();
        _othersBusy = Math.Min(_othersBusy, busy);
        return busy == _othersBusy && ThreadPool.PendingWorkItemCount == 0;
    }

    static int CountBusy()
    {
        ThreadPool.GetMaxThreads(out int most, out _);
        ThreadPool.GetAvailableThreads(out int free, out _);
        return most - free;
    }
}
