/*
 * Keeps the value as plain text and inherits CompareTo, so different values with the same pipeline
 * compare as 0.
 */
using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>A version whose value is a text. Versions are ordered by the number of the build.</summary>
public sealed class StringVersion : Version<string>
{
    public StringVersion(string value, string? prefix, int pipeline, string? alias) : base(value, prefix, pipeline, alias)
    {
        // Parse lets an empty value through, so "beta--7" is rejected only here.
        if (string.IsNullOrWhiteSpace(value))
            throw new ArgumentNullException(nameof(value), "String version can not be null or empty.");
    }

    /// <summary>
    /// Inner separators stay in the value: "a-b-c-7" gives prefix a and value b-c.
    /// </summary>
    public static StringVersion? FromString(string? text) =>
        Parse(text, value => value, (value, prefix, pipeline, alias) => new StringVersion(value, prefix, pipeline, alias));

    public static implicit operator StringVersion?(string? text) => FromString(text);

    [return: NotNullIfNotNull(nameof(version))]
    public static implicit operator string?(StringVersion? version) => version?.ToString();
}
