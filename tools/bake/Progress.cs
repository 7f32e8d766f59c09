using System.Diagnostics;

namespace Corvane.Bake;

/// <summary>Reports how much of the art is finished, to developers who wait for the build. Cached items don't count as work.</summary>
sealed class Progress : IDisposable
{
    /// <summary>The time before the first message, and the time between two messages. A short build prints none.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(3), Pause = TimeSpan.FromSeconds(5);

    readonly Stopwatch _time = new();
    readonly Lock _lock = new();
    readonly ManualResetEventSlim _end = new();
    double _work, _done;

    /// <param name="tell">Called with a message every few seconds.</param>
    public Progress(Action<string> tell) => new Thread(() => Tell(tell)) { IsBackground = true }.Start();

    /// <summary>Adds work that has to be done. A negative value removes work, such as items that are found in the cache.</summary>
    /// <param name="work">The time that one processor core needs, in seconds.</param>
    public void Expect(double work)
    {
        lock (_lock)
        {
            _time.Start();
            _work += work;
        }
    }

    public void Finish(double work)
    {
        lock (_lock)
            _done += work;
    }

    /// <summary>Returns a message with the percentage done and the remaining time, or null if hardly any work is left.</summary>
    public string? Describe(TimeSpan elapsed)
    {
        lock (_lock)
        {
            if (_work - _done < 1)
                return null;
            // At first, hardly any items are finished, so the measured speed is too low. Until a quarter of the work is done, the estimate
            // therefore also relies on the expected speed.
            double known = Math.Max(0, _work / 4 - _done);
            double left = (_work - _done) * (elapsed.TotalSeconds + known / Environment.ProcessorCount) / (_done + known);
            string time = left < 55 ? $"{Math.Max(1, Math.Round(left / 10))}0 seconds" : left < 90 ? "a minute" : $"{Math.Round(left / 60)} minutes";
            return $"Creating pictures, models and sounds, which later builds reuse: {100 * _done / _work:0} %, about {time} left";
        }
    }

    public void Dispose() => _end.Set();

    /// <summary>Reports the progress until the build ends. Runs on a thread of its own, because the steps keep the whole thread pool busy.</summary>
    void Tell(Action<string> tell)
    {
        for (var pause = Patience; !_end.Wait(pause); pause = Pause)
            if (Describe(_time.Elapsed) is { } line)
                tell(line);
    }
}
