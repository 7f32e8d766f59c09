/*
 * Checks the order and the failures of callbacks in VornSchedule, and the timers that count game
 * time. Each test first creates a TestTime, which starts the app and the schedule, then registers
 * its callbacks, and finally runs frames. Pass runs one frame at the present time and one more for
 * each second.
 */
namespace Corvane.Client.Tests;

public sealed class ScheduleTests
{
    [Fact]
    public void DueCallbacksRunInAFixedOrder()
    {
        using var time = new TestTime();
        var schedule = VornSchedule.Instance;
        var ran = new List<string>();
        double now = App.Clock.ScaledNow;
        schedule.gameTimeSchedule.Schedule(() => ran.Add("game"), Timestamp.Now);
        // Both times lie a few milliseconds ahead, so these callbacks are due in the first frame
        // although they were added in the wrong order.
        schedule.realTimeSchedule.Schedule(() => ran.Add("frame 2"), now + .002);
        schedule.realTimeSchedule.Schedule(() => ran.Add("frame 1"), now + .001);
        schedule.realTimeSchedule.Schedule(() => ran.Add("newest of frame 1"), now + .001);
        schedule.realTimeSchedule.Schedule(() => ran.Add("later"), now + 60);
        schedule.ScheduleNextFrame(() => schedule.ScheduleNextFrame(() => ran.Add("frame after")));
        schedule.ScheduleNextFrame(() => ran.Add("next"));
        schedule.TimestampChange.Follow(() => ran.Add("time"));
        schedule.OnUpdate.Follow(() => ran.Add("update"));

        time.Pass(1);

        // The first frame ends with the first "update". "game" comes only in the second one, when
        // the game clock has moved, and so does "frame after", which was scheduled from within a
        // callback. Of two callbacks with equal times the newer runs first, and "later" is a
        // minute away.
        Assert.Equal(["next", "newest of frame 1", "frame 1", "frame 2", "update", "frame after", "game", "time", "update"], ran);
    }

    [Fact]
    public void FailedCallbackIsLoggedAndTheOthersRun()
    {
        using var time = new TestTime();
        bool ran = false;
        VornSchedule.Instance.ScheduleNextFrame(() => throw new InvalidOperationException("broken callback"));
        VornSchedule.Instance.ScheduleNextFrame(() => ran = true);

        // The exception reaches the test through Frames, but it doesn't keep the other callback
        // from running.
        Assert.Contains("broken callback", Assert.ThrowsAny<Exception>(() => time.App.Frames()).Message);
        Assert.True(ran);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    [InlineData(-1, 3)]
    public void TimerTicksUntilItsCountIsReached(int count, int expected)
    {
        using var time = new TestTime();
        int ticks = 0;
        var timer = new Timer(() => ticks++);
        timer.SetInterval(new(2), count);

        time.Pass(2);
        Assert.Equal(0, ticks);
        time.Pass(8);
        Assert.Equal(expected, ticks);
        // With a count of -1 the timer isn't completed. It ticks three times in ten seconds, not
        // five, because a tick comes later than its interval: after exactly two seconds there was
        // none.
        Assert.Equal(count > 0, timer.IsCompleted);
    }

    /// <summary>The second timer stops the first one. If timers are due at the same time, the newest one runs first.</summary>
    /// <param name="startsAnew">Whether the stopped timer is started again.</param>
    /// <param name="expected">How often the stopped timer ticks in the end.</param>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void TimerCanBeStoppedAtTheMomentWhenItIsDue(bool startsAnew, int expected)
    {
        using var time = new TestTime();
        int ticks = 0;
        var timer = Timer.SetTimeout(() => ticks++, new Duration(2));
        Timer.SetTimeout(() =>
        {
            timer.Stop();
            if (startsAnew)
                timer.SetInterval(new(3), count: 1);
        }, new Duration(2));

        // Two seconds would not be enough, since a timer of two seconds isn't due until the clock
        // has passed them.
        time.Pass(3);
        Assert.Equal(0, ticks);
        time.Pass(9);
        Assert.Equal(expected, ticks);
    }

    [Fact]
    public void ATimerCanStopInItsOwnCallback()
    {
        using var time = new TestTime();
        int ticks = 0;
        // Declared before the assignment because the callback uses the variable. It is set by the
        // time the callback runs in Pass.
        Timer? timer = null;
        timer = Timer.SetInterval(() => { ticks++; timer!.Stop(); }, new(0));

        time.Pass(5);

        Assert.Equal(1, ticks);
    }
}
