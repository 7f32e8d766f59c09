using System.Buffers.Binary;
using System.Text.RegularExpressions;

namespace Corvane;

/// <summary>Converts a player's number to the short id that players see and type, such as AEAA-AAAA-AA, and back.</summary>
public static partial class InnerIdConverter
{
    // The number of bytes in a short id: enough for all players, and short enough to read out.
    const int BytesShown = 6;
    const string Separator = "-";

    public static string ToString(long innerId)
    {
        byte[] bytes = new byte[sizeof(long)];
        BinaryPrimitives.WriteInt64LittleEndian(bytes, innerId);
        return FourCharacters().Replace(Base32Encoder.ToString(bytes, 0, BytesShown), "$0" + Separator);
    }

    /// <summary>Whether the text looks like a short id. This isn't a complete check: a single valid part between hyphens, such as AEAA, is enough.</summary>
    /// <remarks>Distinguishes short ids from the numbers of players, where either can be entered. But numbers such as 2345 look like short ids, too.</remarks>
    public static bool IsConverted(string text) => ShortIdPart().IsMatch(text);

    /// <summary>Converts a complete short id, such as AEAA-AAAA-AA, to the player's number. Returns 0 if <see cref="IsConverted"/> is false.</summary>
    /// <remarks>For other texts that <see cref="IsConverted"/> accepts, such as a part of a short id, the result can be the number of another player.</remarks>
    /// <exception cref="ArgumentException">The text looks like a short id, but contains a character that short ids don't have.</exception>
    public static long FromString(string text)
    {
        if (!IsConverted(text))
            return 0;

        byte[] bytes = Base32Encoder.ToBytes(text.Replace(Separator, "", StringComparison.Ordinal));
        if (bytes.Length < sizeof(long))
            Array.Resize(ref bytes, sizeof(long));
        return BinaryPrimitives.ReadInt64LittleEndian(bytes);
    }

    [GeneratedRegex(".{4}")]
    private static partial Regex FourCharacters();

    [GeneratedRegex("(^|-)[A-Za-z2-7]{2,4}(-|$)")]
    private static partial Regex ShortIdPart();
}
