/*
 * Turns byte counts into short texts that don't depend on the user's culture.
 */
using System.Globalization;

namespace Corvane;

public static class TextUtils
{
    static readonly string[] Units = ["KB", "MB", "GB"];

    /// <summary>Formats a number of bytes for people, as in "1.50 KB".</summary>
    public static string FormatSize(long size)
    {
        if (size < 1024)
            return string.Create(CultureInfo.InvariantCulture, $"{size} B");
        double value = size / 1024.0;
        int unit = 0;
        // The loop stops at the last unit, so 2 TB becomes "2048.00 GB". For 1536 bytes it doesn't
        // run.
        for (; value >= 1024 && unit < Units.Length - 1; unit++)
            value /= 1024;
        return string.Create(CultureInfo.InvariantCulture, $"{value:F2} {Units[unit]}");
    }
}
