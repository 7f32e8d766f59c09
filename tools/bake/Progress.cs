using System.Diagnostics;

namespace Corvane.Bake;

/// <summary>How far the making of art has got, for people who wait for it. What earlier builds have left is no work.</summary>
sealed class Progress : IDisposable
{
    /// <summary>A build that is soon over needs no word.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(3), Pause = TimeSpan.FromSeconds(5);

    readonly Stopwatch _time = new();
    readonly Lock _lock = new();
    readonly ManualResetEventSlim _end = new();
    double _work, _done;

    /// <param name="tell">Gets a line now and then.</param>
    public Progress(Action<string> tell) => new Thread(() => Tell(tell)) { IsBackground = true }.Start();

    /// <summary>There is more to do, or less where the work is negative.</summary>
    /// <param name="work">In seconds of one processor.</param>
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

    /// <summary>Null when there is nothing to wait for.</summary>
    public string? Describe(TimeSpan elapsed)
    {
        lock (_lock)
        {
            if (_work - _done < 1)
                return null;
            // Large things count only when they are done, so the first quarter tells little. What it lacks is taken to last as
            // long as on a machine that has nothing else to do.
            double known = Math.Max(0, _work / 4 - _done);
            double left = (_work - _done) * (elapsed.TotalSeconds + known / Environment.ProcessorCount) / (_done + known);
            string time = left < 55 ? $"{Math.Max(1, Math.Round(left / 10))}0 seconds" : left < 90 ? "a minute" : $"{Math.Round(left / 60)} minutes";
            return $"Making the game's pictures, models and sounds, which happens only once: {100 * _done / _work:0} %, about {time} left";
        }
    }

    public void Dispose() => _end.Set();

    /// <summary>On a thread of its own: all workers are busy with the art.</summary>
    void Tell(Action<string> tell)
    {
        for (var pause = Patience; !_end.Wait(pause); pause = Pause)
            if (Describe(_time.Elapsed) is { } line)
                tell(line);
    }
}
