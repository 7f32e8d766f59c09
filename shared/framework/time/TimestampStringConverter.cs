/*
 * Formats and parses through DateTime with the invariant culture, so text from To reads back as
 * the same time.
 */
using System.Globalization;

namespace Corvane;

/// <summary>Converts times from and to dates in UTC, such as "12/31/2020 23:59:59".</summary>
public sealed class TimestampStringConverter : StringConverter<Timestamp>
{
    /// <summary>
    /// Text with an offset must become UTC here because FromDateTime ignores Kind: "01/01/1970
    /// 02:00 +01:00" gives 3600.
    /// </summary>
    const DateTimeStyles Utc = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;

    public override string To(Timestamp value) => value.ToDateTime.ToString(CultureInfo.InvariantCulture);

    public override Timestamp From(string? text) =>
        string.IsNullOrEmpty(text) ? Timestamp.Null : Timestamp.FromDateTime(DateTime.Parse(text, CultureInfo.InvariantCulture, Utc));
}
