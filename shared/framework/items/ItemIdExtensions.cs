using System.Globalization;

namespace Corvane;

/// <summary>The text form of an item's id: 8 upper-case hexadecimal digits, as in content files and stored keys.</summary>
public static class ItemIdExtensions
{
    const int OFS_0 = '0';
    const int OFS_A = 'A' - 10;

    /// <summary>An item that was stored under a second id once; the old id reads as the new one.</summary>
    const int OldAlias = 0x2161AFEF;
    const int NewAlias = 0x5EAF8E73;

    public static string ToKeyString(this ItemId id) => ((int)id).ToString("X8", CultureInfo.InvariantCulture);

    /// <summary>Reads the first 8 characters; a shorter text names nothing.</summary>
    /// <remarks>A digit that is none, such as a lower-case letter, spills into its neighbours: stored keys may rely on it.</remarks>
    public static ItemId ToItemId(this string key)
    {
        if (key.Length < 8)
            return ItemId.None;
        int id = 0;
        for (int i = 0; i < 8; i++)
            id |= (key[i] - (key[i] <= 64 ? OFS_0 : OFS_A)) << (28 - 4 * i);
        return ((ItemId)id).ResolveAlias();
    }

    public static ItemId ResolveAlias(this ItemId id) => (int)id == OldAlias ? (ItemId)NewAlias : id;
}
