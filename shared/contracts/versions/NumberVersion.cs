/*
 * Turns a text such as "beta-12-345" into prefix beta, value 12 and pipeline 345 through the
 * inherited Parse.
 */
using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>A version whose value is an integer. Versions are ordered by this value.</summary>
public sealed class NumberVersion(int value, string? prefix, int pipeline, string? alias)
    : Version<int>(value, prefix, pipeline, alias)
{
    /// <summary>
    /// 0 doesn't imply Equals, which also compares prefix and pipeline.
    /// </summary>
    public override int CompareTo(Version<int>? other)
    {
        ArgumentNullException.ThrowIfNull(other);
        return Value.CompareTo(other.Value);
    }

    /// <summary>
    /// Null or blank text gives null; "12" throws FormatException because the pipeline is missing.
    /// </summary>
    public static NumberVersion? FromString(string? text) =>
        Parse(text, ParseNumber, (value, prefix, pipeline, alias) => new NumberVersion(value, prefix, pipeline, alias));

    public static implicit operator NumberVersion?(string? text) => FromString(text);

    [return: NotNullIfNotNull(nameof(version))]
    public static implicit operator string?(NumberVersion? version) => version?.ToString();
}
