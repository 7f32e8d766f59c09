using System.Globalization;

namespace Corvane;

/// <summary>A collection with an enumeration as its key. Keys are stored by name, or as numbers if they have no name.</summary>
/// <remarks>Renaming a member of the enumeration makes stored profiles unreadable.</remarks>
public class EnumStringCollection<TKey, TValue>() : Collection<TKey, TValue>(Enum32Comparer<TKey>.Default) where TKey : struct, Enum
{
    protected override string KeyToString(TKey key) =>
        Enum.GetName(key) ?? SerializationUtilities.AsInt(key).ToString(CultureInfo.InvariantCulture);

    protected override TKey StringToKey(string name) =>
        int.TryParse(name, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number)
            ? SerializationUtilities.AsEnum<TKey>(number)
            : Enum.Parse<TKey>(name);
}
