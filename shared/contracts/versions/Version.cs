using System.Globalization;

namespace Corvane;

/// <summary>
/// Identifies a build of a package. The text form joins an optional prefix, the value and the number of the build with
/// "-".
/// </summary>
public abstract class Version<T>(T value, string? prefix, int pipeline, string? alias)
    : IComparable, IComparable<Version<T>>, IEquatable<Version<T>>
    where T : IEquatable<T>
{
    public const char SEPARATOR = '-';

    public string? Prefix { get; } = prefix;
    public T Value { get; } = value;
    public int Pipeline { get; } = pipeline;

    /// <summary>A name for display. It isn't part of the text form, and comparisons ignore it.</summary>
    public string? Alias { get; } = alias;

    public static bool operator ==(Version<T>? a, Version<T>? b) => a is null ? b is null : a.Equals(b);

    public static bool operator !=(Version<T>? a, Version<T>? b) => !(a == b);

    /// <summary>Compares only the numbers of the builds. Versions with the same number may still differ.</summary>
    public virtual int CompareTo(Version<T>? other)
    {
        ArgumentNullException.ThrowIfNull(other);
        return Pipeline.CompareTo(other.Pipeline);
    }

    public int CompareTo(object? other) => CompareTo((Version<T>?)other);

    public bool Equals(Version<T>? other) =>
        other is not null && Prefix == other.Prefix && Value.Equals(other.Value) && Pipeline == other.Pipeline;

    public sealed override bool Equals(object? other) => Equals(other as Version<T>);

    public sealed override int GetHashCode() =>
        HashCode.Combine(string.IsNullOrWhiteSpace(Prefix) ? null : Prefix, Value, Pipeline);

    public sealed override string ToString()
    {
        string text = string.Create(CultureInfo.InvariantCulture, $"{Value}{SEPARATOR}{Pipeline}");
        return string.IsNullOrWhiteSpace(Prefix) ? text : Prefix + SEPARATOR + text;
    }

    /// <summary>Parses a text such as "beta-1.2.0-345": an optional prefix, the value and the number of the build.</summary>
    protected static TVersion? Parse<TVersion>(
        string? text, Func<string, T> parseValue, Func<T, string?, int, string?, TVersion> create)
        where TVersion : Version<T>
    {
        if (string.IsNullOrWhiteSpace(text))
            return null;
        int first = text.IndexOf(SEPARATOR), last = text.LastIndexOf(SEPARATOR);
        if (first < 0)
            throw new FormatException($"Failed to parse version '{text}' - contain '1' parts");
        string? prefix = first == last ? null : text[..first];
        string value = first == last ? text[..first] : text[(first + 1)..last];
        return create(parseValue(value), prefix, ParseNumber(text[(last + 1)..]), null);
    }

    protected static int ParseNumber(string text) => int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture);
}
