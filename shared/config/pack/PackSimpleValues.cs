/*
 * Turns a parsed node into a plain value of a requested type. Reader picks the conversion: asset
 * references and enumerations are recognised by their type, and other types need an exact match in
 * the Readers table. PackValues asks it for readers, while Read serves callers that know the type
 * at compile time. Composite values such as vectors and ranges go through Several, which applies a
 * simple reader to each element. Text that a reader can't parse raises a PackValueException that
 * carries the node.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Corvane;

/// <summary>Reads values that don't refer to records, such as numbers, texts, times and vectors.</summary>
static partial class PackSimpleValues
{
    /// <summary>
    /// The byte and short entries convert in a checked context, so 300 for a byte throws instead of
    /// becoming 44.
    /// </summary>
    static readonly Dictionary<Type, Func<PackNode, object>> Readers = new()
    {
        [typeof(string)] = node => Expect(node, PackNodeKind.Text, "a text").Text,
        [typeof(bool)] = node => Expect(node, PackNodeKind.Boolean, "true or false").Text == "true",
        [typeof(int)] = node => Int(node),
        [typeof(float)] = node => Float(node),
        [typeof(double)] = node => (double)Float(node),
        [typeof(byte)] = node => checked((byte)Int(node)),
        [typeof(short)] = node => checked((short)Int(node)),
        [typeof(Duration)] = node => Seconds(node),
        [typeof(Timestamp)] = node => Moment(node),
        [typeof(Range)] = node => Pair(node, Float, (min, max) => new Range(min, max)),
        [typeof(RangeInt)] = node => Pair(node, Int, (min, max) => new RangeInt(min, max)),
        [typeof(DurationRange)] = node => Pair(node, Seconds, (min, max) => new DurationRange(min, max)),
        [typeof(Vector2Int)] = node => Pair(node, Int, (x, y) => new Vector2Int(x, y)),
        [typeof(Vector2)] = node => Pair(node, Float, (x, y) => new Vector2(x, y)),
        [typeof(Vector3)] = node => Several(node, 3, Float, part => new Vector3(part[0], part[1], part[2])),
        [typeof(RectInt)] = node => Several(node, 4, Int, part => new RectInt(part[0], part[1], part[2], part[3])),
    };

    /// <summary>
    /// T must be a type that Reader supports, because the null it returns for others is called here
    /// unchecked.
    /// </summary>
    public static T Read<T>(PackNode node) => (T)Reader(typeof(T))!(node);

    /// <summary>Returns the method that reads values of a type, or null if this class can't read them.</summary>
    public static Func<PackNode, object>? Reader(Type type) =>
        typeof(AssetReference).IsAssignableFrom(type) ? node => Asset(type, node)
        : type.IsEnum ? node => Enumerated(type, node)
        : Readers.GetValueOrDefault(type);

    /// <summary>
    /// Returns the node itself so that callers can go on with its Text; wanted completes the
    /// message after "expected".
    /// </summary>
    public static PackNode Expect(PackNode node, PackNodeKind kind, string wanted) =>
        node.Kind == kind ? node : throw new PackValueException(node, $"expected {wanted}");

    /// <summary>
    /// Looks only at the text, not the kind, so 5 and "5" both work; "1.0" and "1e3" are rejected.
    /// </summary>
    static int Int(PackNode node) =>
        int.TryParse(node.Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int value)
            ? value
            : throw new PackValueException(node, "expected a whole number");

    /// <summary>
    /// Accepts exponents but no thousands separators, so "1,5" is an error rather than 15.
    /// </summary>
    static float Float(PackNode node) =>
        float.TryParse(node.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out float value)
            ? value
            : throw new PackValueException(node, "expected a number");

    /// <summary>Reads a duration: numbers with units, such as <c>90m</c>, <c>2h</c> or <c>1d12h</c>.</summary>
    static Duration Seconds(PackNode node)
    {
        // A bare zero has no unit and would fail the pattern below.
        if (node.Text == "0")
            return Duration.Zero;
        // Matches skips whatever doesn't fit, so without this check "1h?5m" would pass as 1h5m.
        if (!DurationForm().IsMatch(node.Text))
            throw new PackValueException(node, $"'{node.Text}' is not a duration, such as 90m or 1d12h");
        int seconds = 0;
        // For 1d12h this adds 1 * DAY, then 12 * HOUR. Units can come in any order or repeat, and
        // checked throws on overflow instead of wrapping round.
        foreach (Match part in DurationPart().Matches(node.Text))
            seconds = checked(seconds + int.Parse(part.Groups[1].Value, CultureInfo.InvariantCulture) * part.Groups[2].Value switch
            {
                "d" => GameTime.DAY,
                "h" => GameTime.HOUR,
                "m" => GameTime.MINUTE,
                _ => GameTime.SECOND,
            });
        return new(seconds);
    }

    /// <summary>
    /// A time without an offset counts as UTC; 18:00 +02:00 becomes 16:00 UTC.
    /// </summary>
    static Timestamp Moment(PackNode node) =>
        DateTimeOffset.TryParse(node.Text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var moment)
            ? new Timestamp((int)moment.ToUnixTimeSeconds())
            : throw new PackValueException(node, $"'{node.Text}' is not a date, such as 2030-12-24 18:00");

    /// <summary>
    /// Names must match in case too.
    /// </summary>
    static object Enumerated(Type type, PackNode node) =>
        Enum.TryParse(type, node.Text, out object? value) ? value : throw new PackValueException(node,
            $"'{node.Text}' is not a {type.Name}. Possible values: {string.Join(", ", Enum.GetNames(type))}");

    static AssetReference Asset(Type type, PackNode node)
    {
        var asset = (AssetReference)Activator.CreateInstance(type)!;
        asset.guid = Expect(node, PackNodeKind.Text, "the name of an asset").Text;
        return asset;
    }

    static object Pair<T, TResult>(PackNode node, Func<PackNode, T> read, Func<T, T, TResult> make) where TResult : notnull =>
        Several(node, 2, read, part => make(part[0], part[1]));

    /// <summary>
    /// The count must match exactly, and elements keep their order: [3, 8] read as a RangeInt gives
    /// make(3, 8).
    /// </summary>
    static object Several<T, TResult>(PackNode node, int count, Func<PackNode, T> read, Func<T[], TResult> make) where TResult : notnull =>
        node.Kind == PackNodeKind.Array && node.Items.Count == count
            ? make([.. node.Items.Select(read)])
            : throw new PackValueException(node, $"expected {count} values in brackets");

    [GeneratedRegex(@"^(\d+[dhms])+$")]
    private static partial Regex DurationForm();

    /// <summary>
    /// A new unit letter belongs in both patterns and in the switch in Seconds, which counts
    /// unlisted letters as seconds.
    /// </summary>
    [GeneratedRegex(@"(\d+)([dhms])")]
    private static partial Regex DurationPart();
}
