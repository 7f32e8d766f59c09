using System.Globalization;

namespace Corvane;

/// <summary>Converts ids of records to 8 upper-case hexadecimal digits and back, as in content files and stored collections.</summary>
public static class ItemIdExtensions
{
    const int OFS_0 = '0';
    const int OFS_A = 'A' - 10;

    /// <summary>An outdated id that old data can contain. <see cref="ResolveAlias"/> replaces it with <see cref="NewAlias"/>.</summary>
    const int OldAlias = 0x2161AFEF;
    const int NewAlias = 0x5EAF8E73;

    public static string ToKeyString(this ItemId id) => ((int)id).ToString("X8", CultureInfo.InvariantCulture);

    /// <summary>Reads an id from the first 8 characters. A shorter text gives <see cref="ItemId.None"/>.</summary>
    /// <remarks>
    /// Invalid digits, such as lower-case letters, change the digits next to them instead of failing. Stored keys may
    /// depend on this.
    /// </remarks>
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
