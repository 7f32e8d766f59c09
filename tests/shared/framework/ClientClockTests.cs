/*
 * Drives a ClientClock with a simulated time since startup, and checks how it takes over the
 * server's time, advances with frames and stands still when frozen. A separate test compares
 * Uptime with the system's own value.
 */
using System.Globalization;

namespace Corvane.Tests;

public class ClientClockTests
{
    static readonly Timestamp Noon = new(1_700_000_000);

    /// <summary>
    /// The clock reads this field through a lambda, so raising it by 10 lets ten seconds pass.
    /// </summary>
    int _sinceStartup = 100;

    [Theory]
    [InlineData(1, 1)]
    [InlineData(-3, 0)] // A finished timer must not run again.
    [InlineData(-5, 0)]
    [InlineData(-6, -6)]
    [InlineData(3600, 3600)]
    public void ClockIgnoresSmallCorrectionsIntoThePast(int correction, int step)
    {
        var clock = Start();
        // A correction of -5 still leaves the clock at noon, while -6 is applied in full.
        clock.SyncWithServerTime(Noon + new Duration(correction), force: true, frozen: false);
        Assert.Equal(Noon + new Duration(step), clock.Time);
    }

    [Fact]
    public void ClockFollowsTheFramesUnlessItIsFrozen()
    {
        var clock = Start();
        Assert.False(clock.UpdateCurrentFrameTime());
        _sinceStartup += 10;
        Assert.True(clock.UpdateCurrentFrameTime());
        Assert.Equal(Noon + new Duration(10), clock.Time);

        // The clock is ten seconds ahead here, too far to be ignored, so it goes back to noon.
        clock.SyncWithServerTime(Noon, force: true, frozen: true);
        _sinceStartup += 10;
        Assert.False(clock.UpdateCurrentFrameTime());
        Assert.Equal(Noon, clock.Time);
    }

    /// <summary>On Linux, the file /proc/uptime includes the time in which the computer sleeps, unlike the clock that .NET reads.</summary>
    [Fact]
    public void UptimeIncludesTheTimeInWhichTheComputerSleeps()
    {
        if (!OperatingSystem.IsLinux())
            return;
        double seconds = double.Parse(File.ReadAllText("/proc/uptime").Split(' ')[0], CultureInfo.InvariantCulture);
        Assert.InRange(Uptime.Milliseconds / 1000.0, seconds - 1, seconds + 10);
    }

    ClientClock Start()
    {
        var clock = new ClientClock(() => new(_sinceStartup));
        clock.SyncWithServerTime(Noon, force: true, frozen: false);
        return clock;
    }
}
