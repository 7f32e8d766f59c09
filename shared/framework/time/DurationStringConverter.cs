using System.Globalization;
using System.Text.RegularExpressions;

namespace Corvane;

/// <summary>
/// Reads durations such as "1d 12h", "1:30" (hours and minutes), "1:30:15", "-5m" or "90" (seconds), and writes them in seconds.
/// The configuration has a stricter format: see <see cref="PackSimpleValues"/>.
/// </summary>
public sealed partial class DurationStringConverter : StringConverter<Duration>
{
    /// <summary>
    /// Returns the duration in seconds, such as "90s". Unlike the text of <see cref="Duration.ToString"/>,
    /// <see cref="From"/> can read it.
    /// </summary>
    public override string To(Duration value) => FormattableString.Invariant($"{value.value}s");

    /// <summary>Returns the sum of all durations in a text such as "1d 12h". Anything between them is ignored.</summary>
    public override Duration From(string? text)
    {
        ArgumentNullException.ThrowIfNull(text);
        var sum = Duration.Zero;
        foreach (Match part in Parts().Matches(text))
            sum += ParseSeconds(part.Value);
        return sum;
    }

    /// <summary>Reads a single duration, such as "12h" or "-1:30" (minus 90 minutes).</summary>
    public static Duration ParseSeconds(string token)
    {
        if (token[0] == '-')
            return -ParseSeconds(token[1..]);
        string[] clock = token.Split(':');
        if (clock.Length > 1)
            return Duration.Hours(Number(clock[0])) + Duration.Minutes(Number(clock[1])) + Duration.Seconds(clock.Length > 2 ? Number(clock[2]) : 0);
        if (char.IsAsciiDigit(token[^1]))
            return Duration.Seconds(Number(token));

        int count = Number(token[..^1]);
        return token[^1] switch
        {
            'w' => Duration.Days(count * 7),
            'd' => Duration.Days(count),
            'h' => Duration.Hours(count),
            'm' => Duration.Minutes(count),
            _ => Duration.Seconds(count),
        };
    }

    static int Number(string text) => int.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);

    [GeneratedRegex(@"([-+]?[0-9]+[dwhms]|([-+]?[0-9]+):([0-9]+)(:([0-9]+))?)|([-+]?[0-9]+)", RegexOptions.CultureInvariant)]
    private static partial Regex Parts();
}
