using System.Buffers.Binary;
using System.Text.RegularExpressions;

namespace Corvane;

/// <summary>The player's number as players see and type it, such as AEAA-AAAA-AA.</summary>
public static partial class InnerIdConverter
{
    // Enough for every player, and short enough to read out.
    const int BytesShown = 6;
    const string Separator = "-";

    public static string ToString(long innerId)
    {
        byte[] bytes = new byte[sizeof(long)];
        BinaryPrimitives.WriteInt64LittleEndian(bytes, innerId);
        return Groups().Replace(Base32Encoder.ToString(bytes, 0, BytesShown), "$0" + Separator);
    }

    /// <summary>Whether the text holds a group of characters as a short id has them.</summary>
    public static bool IsConverted(string text) => Group().IsMatch(text);

    /// <summary>0 for a text that is no short id.</summary>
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
