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
        return Groups().Replace(Base32Encoder.ToString(bytes, 0, BytesShown), "$0" + Separator);
    }

    /// <summary>Whether the text looks like a short id: at least one part between hyphens must be valid, such as AEAA.</summary>
    public static bool IsConverted(string text) => Group().IsMatch(text);

    /// <summary>Converts a short id, such as AEAA-AAAA-AA, to the player's number. For other texts, returns 0 or a wrong number, or throws.</summary>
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
    private static partial Regex Groups();

    [GeneratedRegex("(^|-)[A-Za-z2-7]{2,4}(-|$)")]
    private static partial Regex Group();
}
