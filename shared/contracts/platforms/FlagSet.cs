/*
 * Treats an enum value as a set of bits: the operations convert it to an int, combine the bits and
 * convert back. PlatformExtensions and StoreExtensions forward their calls here. Text is parsed in
 * TryParse, which returns null on failure, and FromString turns that null into an exception.
 */
using System.ComponentModel;
using System.Globalization;

namespace Corvane.Contracts;

/// <summary>The common methods for sets of platforms and sets of stores. Both are enumerations with one bit for each platform or store.</summary>
static class FlagSet<T> where T : struct, Enum
{
    static readonly T[] Members = Enum.GetValues<T>();

    public static readonly T Any = Join(Members);

    public static T Include(T set, T member) => Of(Bits(set) | Bits(member));

    public static T Exclude(T set, T member) => Of(Bits(set) & ~Bits(member));

    /// <summary>
    /// A member counts only if all of its bits are set, and bits without a member are dropped: for
    /// Platform, 129 gives only Ios.
    /// </summary>
    public static T[] ToArray(T set) => [.. Members.Where(member => (Bits(set) & Bits(member)) == Bits(member))];

    public static string[] ToStringArray(T set) => [.. ToArray(set).Select(member => member.ToString())];

    public static T FromString(string? text) => TryParse(text) ?? throw new InvalidEnumArgumentException(
        $"Can not convert '{text ?? "null"}' to {typeof(T).Name}.");

    public static T FromStringArray(IEnumerable<string>? values)
    {
        if (values == null)
            throw new ArgumentNullException(nameof(values), $"Can not convert null array to {typeof(T).Name}.");
        string[] names = [.. values];
        if (names.Length == 0)
            throw new ArgumentException($"Can not convert empty array to {typeof(T).Name}.");
        return FromString(string.Join(", ", names));
    }

    static T? TryParse(string? text)
    {
        if (string.IsNullOrWhiteSpace(text))
            return null;
        // Numbers are tried first and become the bits without a check against the members: for
        // Platform, "5" is Ios and Windows.
        if (int.TryParse(text, NumberStyles.AllowLeadingSign | NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite,
                CultureInfo.InvariantCulture, out int bits))
            return Of(bits);
        string[] names = text.Split(',', StringSplitOptions.TrimEntries);
        // Names are case-sensitive, and a single unknown name, or the empty one after a trailing
        // comma, makes the whole text fail.
        return names.All(Enum.GetNames<T>().Contains) ? Join(names.Select(Enum.Parse<T>)) : null;
    }

    static T Join(IEnumerable<T> members) => members.Aggregate(default(T), Include);

    static int Bits(T value) => SerializationUtilities.AsInt(value);

    static T Of(int bits) => SerializationUtilities.AsEnum<T>(bits);
}
