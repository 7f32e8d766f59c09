using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>
/// A version whose value is a dotted number, such as 1.2.0. Versions are ordered by this value, and 1.2 comes
/// before 1.2.0.
/// </summary>
public sealed class SemanticVersion : Version<Version>
{
    public SemanticVersion(Version value, string? prefix, int pipeline, string? alias) : base(value, prefix, pipeline, alias) =>
        ArgumentNullException.ThrowIfNull(value);

    public override int CompareTo(Version<Version>? other)
    {
        ArgumentNullException.ThrowIfNull(other);
        return Value.CompareTo(other.Value);
    }

    public static SemanticVersion? FromString(string? text) =>
        Parse(text, ParseValue, (value, prefix, pipeline, alias) => new SemanticVersion(value, prefix, pipeline, alias));

    public static implicit operator SemanticVersion?(string? text) => FromString(text);

    [return: NotNullIfNotNull(nameof(version))]
    public static implicit operator string?(SemanticVersion? version) => version?.ToString();

    /// <summary>Parses the value. Unlike <see cref="Version.Parse(string)"/>, throws the same exception for every invalid text.</summary>
    static Version ParseValue(string text) =>
        Version.TryParse(text, out var value) ? value : throw new FormatException($"'{text}' isn't a version number such as '1.2.0'.");
}
