using System.Globalization;

namespace Corvane;

/// <summary>
/// A collection whose keys are stored by their names, and by their numbers where they have none. Renaming a member makes
/// saved profiles unreadable.
/// </summary>
public class EnumStringCollection<TKey, TValue>() : Collection<TKey, TValue>(Enum32Comparer<TKey>.Default) where TKey : struct, Enum
{
    protected override string KeyToString(TKey key) =>
        Enum.GetName(key) ?? SerializationUtilities.AsInt(key).ToString(CultureInfo.InvariantCulture);

    protected override TKey StringToKey(string name) =>
        int.TryParse(name, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number)
            ? SerializationUtilities.AsEnum<TKey>(number)
            : Enum.Parse<TKey>(name);
}
