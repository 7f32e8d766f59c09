using System.Globalization;

namespace Corvane;

public static partial class Utils
{
    /// <summary>Formats a time as minutes and seconds, as in "2:05". An hour is shown as "60:00".</summary>
    public static string SecondsToText(int seconds, string separator = ":") =>
        string.Create(CultureInfo.InvariantCulture, $"{seconds / 60}{separator}{seconds % 60:00}");

    /// <summary>Converts a text such as "#RRGGBB" or "#RRGGBBAA" to a colour. The # is optional. Surplus digits are ignored.</summary>
    public static Color ColorFromString(string hex)
    {
        string digits = hex.TrimStart('#');
        byte[] channels = Convert.FromHexString(digits[..(digits.Length < 8 ? 6 : 8)]);
        return new(channels[0] / 255f, channels[1] / 255f, channels[2] / 255f, channels.Length == 4 ? channels[3] / 255f : 1);
    }
}
