using System.Globalization;

namespace Corvane;

/// <summary>The placeholders that localized texts of a duration can contain, such as "[HH]:[MM]:[SS]" or "[D]d".</summary>
public readonly struct DurationFormatter(Duration value)
{
    public readonly Duration value = value;

    public int S => value.S;
    public int M => value.M;
    public int H => value.H;
    public int D => value.D;
    public string SS => TwoDigits(S);
    public string MM => TwoDigits(M);
    public string HH => TwoDigits(H);

    /// <summary>All hours of the duration, including those of whole days.</summary>
    public string HHH => TwoDigits(IntMath.Truncate(value / GameTime.HOUR));

    /// <summary>The largest unit, followed by the next smaller one unless that is zero: "2d 5h" or "5m".</summary>
    public string Countdown => (int)value switch
    {
        >= GameTime.DAY => Join(Duration.DayCountdown, H, Duration.HoursCountdown),
        >= GameTime.HOUR => Join(Duration.HoursCountdown, M, Duration.MinutesCountdown),
        >= GameTime.MINUTE => Join(Duration.MinutesCountdown, S, Duration.SecondsCountdown),
        _ => Text(Duration.SecondsCountdown),
    };

    /// <summary>The time with colons, preceded by the days if there are any: "1d 02:03:04".</summary>
    public string Timer => (int)value switch
    {
        >= GameTime.DAY => $"{Text(Duration.DayCountdown)} {Text(Duration.HoursTimer)}",
        >= GameTime.HOUR => Text(Duration.HoursTimer),
        _ => Text(Duration.MinutesTimer),
    };

    string Join(Lkey<DurationFormatter> large, int rest, Lkey<DurationFormatter> small) =>
        rest == 0 ? Text(large) : $"{Text(large)} {Text(small)}";

    string Text(Lkey<DurationFormatter> key) => key[this].ToString();

    static string TwoDigits(int number) => number.ToString("00", CultureInfo.InvariantCulture);
}
