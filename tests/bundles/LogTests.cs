/*
 * Checks which timed steps SimpleLogProfiler and LabeledLog write, and in what form. A manual
 * clock replaces the profiler's static one, so durations are exact and no test has to wait;
 * Dispose restores the system clock.
 */
namespace Corvane.Bundles.Tests;

public sealed class LogTests : IDisposable
{
    readonly List<string> _lines = [];
    readonly Time _time = new();

    /// <summary>
    /// With 1000 ticks per second, Now counts milliseconds for both the timestamps and the date,
    /// which starts at 1970-01-01.
    /// </summary>
    sealed class Time : TimeProvider
    {
        public long Now { get; set; }
        public override long TimestampFrequency => 1000;
        public override long GetTimestamp() => Now;
        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch.AddMilliseconds(Now);
        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;
    }

    public LogTests()
    {
        SimpleLogProfiler.Time = _time;
        Log.Written += Keep;
    }

    public void Dispose()
    {
        Log.Written -= Keep;
        SimpleLogProfiler.Time = TimeProvider.System;
    }

    [Theory]
    [InlineData(3, 3000, false), InlineData(3, 3001, true), InlineData(0, 0, true)]
    public void OnlyStepsThatExceedTheirThresholdAreLogged(float threshold, int milliseconds, bool told)
    {
        using (SimpleLogProfiler.Use("timed step", threshold))
            _time.Now += milliseconds;
        Assert.Equal(told, _lines.Count == 1);
    }

    [Fact]
    public void LoggedStepsShowTheirPath()
    {
        // The inner label is disposed first, so its line comes first. Both began at time 0 and
        // therefore show 1.500 sec.
        using (var log = new LabeledLog("timed"))
        using (log.LogLabel("Step", "one"))
            _time.Now += 1500;
        Assert.Equal(
            ["<<<< [timed.Step] one: 1.500 sec; start 1970-01-01T00:00:00.0000000+00:00", "<<<< [timed]: 1.500 sec; start 1970-01-01T00:00:00.0000000+00:00"],
            _lines);
    }

    /// <summary>Keeps only the messages of these tests, because other tests write to the same log.</summary>
    void Keep(LogEntry entry)
    {
        if (entry.Message.Contains("timed"))
            lock (_lines)
                _lines.Add(entry.Message);
    }
}
