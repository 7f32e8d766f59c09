using System.Globalization;

namespace Corvane.Tests;

[Collection("Language")]
public class TimeTests
{
    static readonly DurationStringConverter Converter = new();

    [Theory]
    [InlineData(0, "00:00"), InlineData(59, "00:59"), InlineData(3599, "59:59"), InlineData(3600, "1:00:00"), InlineData(86399, "23:59:59")]
    [InlineData(86400, "1d 00:00:00"), InlineData(-61, "MINUS 01:01"), InlineData(int.MinValue, "MINUS 24855d 03:14:08")]
    public void DurationToStringIsReadableInLogs(int seconds, string expected) => Assert.Equal(expected, new Duration(seconds).ToString());

    [Theory]
    [InlineData(45, "45s", "00:45"), InlineData(300, "5m", "05:00"), InlineData(307, "5m 7s", "05:07"), InlineData(3600, "1h", "01:00:00")]
    [InlineData(12000, "3h 20m", "03:20:00"), InlineData(86400, "1d", "1d 00:00:00"), InlineData(190800, "2d 5h", "2d 05:00:00")]
    [InlineData(90061, "1d 1h", "1d 01:01:01"), InlineData(-65, "-5s", "-01:-05")]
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
        Assert.Equal((countdown, timer), (Duration.Countdown[duration].ToString(), Duration.Timer[duration].ToString()));
    }

    [Theory]
    [InlineData("1d 2h", 93600), InlineData("1:30", 5400), InlineData("1:30:15", 5415), InlineData("-1:30", -5400), InlineData("-5m", -300)]
    [InlineData("10", 10), InlineData("2w", 1209600), InlineData("3s 4x", 7), InlineData("", 0)]
    public void DurationTextsInContentAreReadInAnyCulture(string text, int seconds)
    {
        CultureInfo.CurrentCulture = new("sv-SE");
        Assert.Equal(seconds, Converter.From(text).value);
        Assert.Equal(seconds, Converter.From(Converter.To(new(seconds))).value);
    }

    [Fact]
    public void TimestampTextsInContentAreReadInAnyCulture()
    {
        var converter = new TimestampStringConverter();
        CultureInfo.CurrentCulture = new("fa-IR");
        Assert.Equal("12/31/2020 23:59:59", converter.To(new(1609459199)));
        Assert.Equal(1609459199, converter.From("12/31/2020 23:59:59").value);
        Assert.True(converter.From("").IsNull);
    }

    [Fact]
    public void DivisionByZeroAndOverflowDoNotThrow()
    {
        Assert.Equal(0, Duration.Lerp(new(1), new(1), .5f).value);
        Assert.Equal([0, 1, 1, 2, 1],
            new[] { (0, 60), (1, 60), (60, 60), (61, 60), (5, 0) }.Select(pair => new Duration(pair.Item1).DivideRoundUp(new(pair.Item2))));
        Assert.Equal(int.MinValue, (new Duration(1) * float.PositiveInfinity).value);
        Assert.Equal(int.MaxValue, (new Duration(int.MaxValue) * 2f).value);
        Assert.Equal((0, 7), (new Timestamp(7) / Duration.Zero, (new Timestamp(7) % Duration.Zero).value));
        Assert.Equal(int.MinValue, new Timestamp(int.MinValue) / new Duration(-1));
        Assert.Equal((-1, -1, 0), (new Duration(-61).S, new Duration(-61).M, new Duration(-61).H));
    }

    [Fact]
    public void DaysDependOnThePlayersTimeZone()
    {
        var timezone = Duration.Hours(3);
        Assert.Equal((0, 1, 1), (new Timestamp(86399).Day(Duration.Zero), new Timestamp(86400).Day(Duration.Zero), new Timestamp(75600).Day(timezone)));
        Assert.Equal(75600, Timestamp.DayStart(1, timezone).value);
        Assert.Equal((50400, -43200), (new Duration(50401).ClampTimezone().value, new Duration(-50000).ClampTimezone().value));
    }

    [Fact]
    public void TimeRangeMayHaveNoEnd()
    {
        var now = GameTime.realtime;
        var hour = Duration.Hours(1);
        var past = new TimeRange(now - hour - hour, now - hour);
        Assert.Equal((false, true, hour, Duration.Zero), (past.active, past.passed, past.timePassed, past.timeLeft));

        var open = new TimeRange(now - hour, Timestamp.Null);
        Assert.True(open.active && open.passed);
        Assert.InRange(open.timePassed.value, 3600, 3700);
    }

    static Locale.LocaleItem Text(string name, string value) => new() { key = "Misc.Duration." + name, value = value };
}
