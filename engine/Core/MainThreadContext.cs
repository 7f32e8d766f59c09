using System.Collections.Concurrent;
using System.Diagnostics;

namespace Engine;

/// <summary>Collects posted work and code that continues after an <c>await</c>. The main thread runs both once per frame.</summary>
sealed class MainThreadContext(float budgetMilliseconds) : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback Callback, object? State)> _work = new();

    public float Budget { get; set; } = budgetMilliseconds;

    public override void Post(SendOrPostCallback d, object? state) => _work.Enqueue((d, state));

    /// <summary>Always throws. The base class would run the callback on the caller's thread, not on the main thread.</summary>
    public override void Send(SendOrPostCallback d, object? state) =>
        throw new NotSupportedException("No thread can wait for the main thread. Use Post instead of Send.");

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Runs queued work until the time budget of the frame is used up, but always at least one item, so that the queue gets shorter.</summary>
    public void Pump()
    {
        long start = Stopwatch.GetTimestamp();
        while (_work.TryDequeue(out var work))
        {
            try
            {
                work.Callback(work.State);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
            if (Stopwatch.GetElapsedTime(start).TotalMilliseconds > Budget)
                break;
        }
    }
}
