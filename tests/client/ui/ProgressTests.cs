/*
 * Checks how progress bars turn a value into text and fill, and how timers drive such a bar until
 * their time range ends. Bars and timers are shown on a stage that belongs to one test. Its Pass
 * method moves the countdowns on, while App.Advance lets animations and repeated callbacks run.
 */
using Corvane.Kit;

namespace Corvane.Client.Tests;

public sealed class ProgressTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Relative cuts 12.9 to 12 and caps the share at 1, and 0 of 0 gives a share of 0. Percentage
    /// rounds halves to the even number: 12.5 becomes 12, and 37.5 becomes 38. The time formats
    /// show what is left, 120 - 30 = 90 seconds, while the share is what has passed, 30 / 120 =
    /// .25.
    /// </summary>
    [Theory]
    [InlineData(ProgressBarFormat.Relative, 3, 10, "3/10", .3f)]
    [InlineData(ProgressBarFormat.Relative, 0, 0, "0/0", 0)]
    [InlineData(ProgressBarFormat.Relative, 12.9f, 10, "12/10", 1)]
    [InlineData(ProgressBarFormat.Relative, 3400, 34000, "3 400/34 000", .1f)]
    [InlineData(ProgressBarFormat.Percentage, 1, 8, "12%", .125f)]
    [InlineData(ProgressBarFormat.Percentage, 3, 8, "38%", .375f)]
    [InlineData(ProgressBarFormat.Timer, 30, 120, "01:30", .25f)]
    [InlineData(ProgressBarFormat.Countdown, 30, 120, "1m 30s", .25f)]
    [InlineData(ProgressBarFormat.BarCountdown, 30, 120, "1m 30s", .25f)]
    [InlineData(ProgressBarFormat.Absolute, 2.5f, 10, "2", .25f)]
    [InlineData(ProgressBarFormat.NoText, 3, 10, "", .3f)]
    public void ProgressIsShownInEachFormat(ProgressBarFormat format, float current, float total, string text, float share)
    {
        var bar = _stage.Show(new Bar(Tone.Leaf));
        var picture = _stage.Show(new Image());
        new ProgressBar { bar = bar, text = new LText(bar.Label), barImage = picture, format = format }.SetProgress(current, total);
        Assert.Equal((text, share), (bar.Text, bar.Value));
        // Only BarCountdown empties the picture as time passes, here to .75. The bar itself still
        // shows .25.
        Assert.Equal(format == ProgressBarFormat.BarCountdown ? 1 - share : share, picture.Fill);
    }

    [Fact]
    public void NewValueReplacesARunningAnimation()
    {
        var bar = _stage.Show(new Bar(Tone.Leaf));
        var progress = new ProgressBar(bar);
        var glide = progress.SetProgress(10, 10, useEasing: true);
        _stage.App.Advance(.1f);
        Assert.InRange(bar.Value, .1f, .9f);
        // Without easing, the value is set at once and must stop the animation. The second that
        // follows would let a surviving animation overwrite it.
        progress.SetProgress(2, 10);
        _stage.App.Advance(1);
        Assert.Equal((.2f, false), (bar.Value, glide!.IsRunning));
    }

    [Fact]
    public void CountdownTicksAndEndsOnce()
    {
        int ends = 0;
        var bar = new Bar(Tone.Honey);
        var timer = new DisplayTimer { progressBar = new(bar, ProgressBarFormat.Countdown), onTimer = () => ends++ };
        bar.Object.Add(timer);
        // The timer starts only when it is visible.
        timer.range = TimeRange.FromNow(new Duration(5));
        Assert.False(timer.IsActive);
        _stage.Show(bar);
        Assert.Equal(("5s", true), (bar.Text, timer.IsActive));

        _stage.Pass(2);
        Assert.Equal(("3s", .4f), (bar.Text, bar.Value));
        // Six seconds have now passed in a range of five, and the end must have been reported just
        // once.
        _stage.Pass(4);
        Assert.Equal((1, 1, false), (ends, bar.Value, timer.IsActive));

        // A range in the past ends immediately.
        timer.range = new(new(1), new(2));
        Assert.Equal((2, false), (ends, timer.IsActive));
    }

    /// <summary>When an event is over, the callback may set the same past time range again. Without a limit, the timer would call it endlessly.</summary>
    [Fact]
    public void RangeThatIsAlwaysOverIsReportedOncePerSecond()
    {
        int ends = 0;
        var over = new TimeRange(Timestamp.Now - Duration.Hours(2), Timestamp.Now - Duration.Hours(1));
        var timer = _stage.Show(new DisplayTimer { progressBar = new(new Bar(Tone.Honey), ProgressBarFormat.Countdown) });
        timer.onTimer = () =>
        {
            // Setting the range can call this callback again from within itself. The limit turns
            // an endless recursion into a failed test.
            Assert.True(++ends < 10);
            timer.range = over;
        };
        timer.range = over;
        Assert.Equal(1, ends);
        // The first report came from the setter itself, and 1.5 seconds leave room for only one
        // more.
        _stage.App.Advance(1.5f);
        Assert.Equal(2, ends);
    }

    [Fact]
    public void NextRangeCanStartWhenOneEnds()
    {
        var bar = new Bar(Tone.Honey);
        var timer = new DisplayTimer { progressBar = new(bar, ProgressBarFormat.Countdown) };
        bar.Object.Add(timer);
        timer.onTimer = () => timer.range = TimeRange.FromNow(new Duration(60));
        timer.range = TimeRange.FromNow(new Duration(1));
        _stage.Show(bar);
        _stage.Pass(2);
        Assert.True(timer.IsActive);
        _stage.Pass(10);
        // The first range ended after 1 of 12 seconds, and the callback started the next one then:
        // 60 - 11 = 49.
        Assert.Equal("49s", bar.Text);

        // StopAt shows the full 30 seconds without counting. Hiding and showing the bar must not
        // start the timer, although showing it starts a normal range.
        timer.StopAt(TimeRange.FromNow(new Duration(30)));
        bar.Object.Active = false;
        bar.Object.Active = true;
        _stage.Pass(3);
        Assert.Equal(("30s", false), (bar.Text, timer.IsActive));
    }
}
