using System.Globalization;

namespace Corvane.Tests;

/// <summary>Checks durations, times and periods: how they are calculated, read and shown.</summary>
/// <remarks>
/// Some tests set a culture in which numbers or dates look different. It applies only to the current test, unlike the language, which is that of the whole
/// process.
/// </remarks>
[Collection("Language")]
public class TimeTests
{
    /// <summary>The units of time, in seconds.</summary>
    const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    static readonly DurationStringConverter Converter = new();

    [Theory]
    [InlineData(0, "00:00"), InlineData(Minute - 1, "00:59"), InlineData(Hour - 1, "59:59"), InlineData(Hour, "1:00:00"), InlineData(Day - 1, "23:59:59")]
    [InlineData(Day, "1d 00:00:00"), InlineData(-Minute - 1, "MINUS 01:01"), InlineData(int.MinValue, "MINUS 24855d 03:14:08")]
    public void DurationToStringIsReadableInLogs(int seconds, string expected) => Assert.Equal(expected, new Duration(seconds).ToString());

    [Theory]
    [InlineData(45, "45s", "00:45"), InlineData(5 * Minute, "5m", "05:00"), InlineData(5 * Minute + 7, "5m 7s", "05:07")]
    [InlineData(Hour, "1h", "01:00:00"), InlineData(3 * Hour + 20 * Minute, "3h 20m", "03:20:00")]
    [InlineData(Day, "1d", "1d 00:00:00"), InlineData(2 * Day + 5 * Hour, "2d 5h", "2d 05:00:00")]
    [InlineData(Day + Hour + Minute + 1, "1d 1h", "1d 01:01:01")]
    // Each part of a negative duration is negative.
    [InlineData(-Minute - 5, "-5s", "-01:-05")]
    public void DurationIsFormattedAsCountdownAndTimer(int seconds, string countdown, string timer)
    {
        Locale.SetLocale(new Locale
        {
            locale =
            [
                Text("Timer", "[Timer]"), Text("HoursTimer", "[HH]:[MM]:[SS]"), Text("MinutesTimer", "[MM]:[SS]"), Text("Countdown", "[Countdown]"),
                Text("SecondsCountdown", "[S]s"), Text("MinutesCountdown", "[M]m"), Text("HoursCountdown", "[H]h"), Text("DayCountdown", "[D]d"),
            ],
        });
        var duration = new Duration(seconds).GetFormatter();
        Assert.Equal(countdown, Duration.Countdown[duration].ToString());
        Assert.Equal(timer, Duration.Timer[duration].ToString());
    }

    [Theory]
    [InlineData("1d 2h", Day + 2 * Hour), InlineData("2w", 14 * Day), InlineData("10", 10), InlineData("-5m", -5 * Minute), InlineData("", 0)]
    [InlineData("1:30", Hour + 30 * Minute), InlineData("1:30:15", Hour + 30 * Minute + 15), InlineData("-1:30", -Hour - 30 * Minute)]
    // Letters that aren't a unit are ignored. A number without a unit is in seconds.
    [InlineData("3s 4x", 3 + 4)]
    public void DurationTextsInContentAreReadInAnyCulture(string text, int seconds)
    {
        // Swedish has another minus sign.
        CultureInfo.CurrentCulture = new("sv-SE");
        Assert.Equal(seconds, Converter.From(text).value);
        Assert.Equal(seconds, Converter.From(Converter.To(new(seconds))).value);
    }

    [Fact]
    public void TimestampTextsInContentAreReadInAnyCulture()
    {
        const int lastSecondOf2020 = 1609459199;
        var converter = new TimestampStringConverter();
        // Iran has another calendar.
        CultureInfo.CurrentCulture = new("fa-IR");
        Assert.Equal("12/31/2020 23:59:59", converter.To(new(lastSecondOf2020)));
        Assert.Equal(lastSecondOf2020, converter.From("12/31/2020 23:59:59").value);
        Assert.True(converter.From("").IsNull);
    }

    /// <summary>Content and profiles can contain any number. Client and server must calculate the same result instead of failing.</summary>
    [Fact]
    public void DivisionByZeroDoesNotThrow()
    {
        Assert.Equal(0, new Timestamp(7) / Duration.Zero);
        Assert.Equal(7, (new Timestamp(7) % Duration.Zero).value);
        Assert.Equal(1, new Duration(7).DivideRoundUp(Duration.Zero));
    }

    [Fact]
    public void OverflowDoesNotThrow()
    {
        Assert.Equal(int.MaxValue, (new Duration(int.MaxValue) * 2f).value);
        Assert.Equal(int.MinValue, new Timestamp(int.MinValue) / new Duration(-1));
        // Infinity is an exception: saved games depend on this result.
        Assert.Equal(int.MinValue, (new Duration(1) * float.PositiveInfinity).value);
    }

    [Theory]
    [InlineData(0, 0), InlineData(1, 1), InlineData(Minute, 1), InlineData(Minute + 1, 2)]
    public void DivideRoundUpAlsoCountsTheLastIncompletePart(int seconds, int minutes) =>
        Assert.Equal(minutes, new Duration(seconds).DivideRoundUp(Duration.Minutes(1)));

    /// <summary>Each duration contributes half a second, which is rounded down.</summary>
    [Fact]
    public void LerpRoundsBothDurationsBeforeItAddsThem() => Assert.Equal(0, Duration.Lerp(new(1), new(1), .5f).value);

    [Fact]
    public void PartsOfANegativeDurationAreNegative()
    {
        var duration = new Duration(-Minute - 1);
        Assert.Equal(-1, duration.S);
        Assert.Equal(-1, duration.M);
        Assert.Equal(0, duration.H);
    }

    [Fact]
    public void DaysDependOnThePlayersTimeZone()
    {
        Assert.Equal(0, new Timestamp(Day - 1).Day(Duration.Zero));
        Assert.Equal(1, new Timestamp(Day).Day(Duration.Zero));

        // In this time zone, each day begins three hours earlier than in UTC.
        var timezone = Duration.Hours(3);
        var midnight = new Timestamp(21 * Hour);
        Assert.Equal(1, midnight.Day(timezone));
        Assert.Equal(midnight, Timestamp.DayStart(1, timezone));
    }

    [Fact]
    public void ImpossibleTimeZonesAreReplacedWithTheNearestPossibleOnes()
    {
        Assert.Equal(Duration.Hours(14), new Duration(14 * Hour + 1).ClampTimezone());
        Assert.Equal(Duration.Hours(-12), new Duration(-12 * Hour - 1).ClampTimezone());
    }

    [Fact]
    public void TimeRangeInThePastIsOver()
    {
        var now = GameTime.realtime;
        var hour = Duration.Hours(1);
        var past = new TimeRange(now - hour - hour, now - hour);
        Assert.False(past.active);
        Assert.True(past.passed);
        Assert.Equal(hour, past.timePassed);
        Assert.Equal(Duration.Zero, past.timeLeft);
    }

    [Fact]
    public void TimeRangeMayHaveNoEnd()
    {
        var open = new TimeRange(GameTime.realtime - Duration.Hours(1), Timestamp.Null);
        Assert.True(open.active);
        // The end has always passed if there is none.
        Assert.True(open.passed);
        // The test itself takes some time.
        Assert.InRange(open.timePassed.value, Hour, Hour + 100);
    }

    static Locale.LocaleItem Text(string name, string value) => new() { key = "Misc.Duration." + name, value = value };
}
