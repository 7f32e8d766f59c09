using System.Collections.Concurrent;
using System.Diagnostics;

namespace Engine;

/// <summary>Brings posted work and awaiting code back to the main thread, which runs it once a frame.</summary>
sealed class MainThreadContext(float budgetMilliseconds) : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback Callback, object? State)> _work = new();

    public float Budget { get; set; } = budgetMilliseconds;

    public override void Post(SendOrPostCallback d, object? state) => _work.Enqueue((d, state));

    /// <summary>The base class would run it on the caller's thread.</summary>
    public override void Send(SendOrPostCallback d, object? state) =>
        throw new NotSupportedException("Nothing waits for the main thread. Post the work instead.");

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Runs what is queued until the budget is used up; at least one piece, so that the queue always gets shorter.</summary>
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
