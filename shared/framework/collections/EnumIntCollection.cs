using System.Globalization;

namespace Corvane;

/// <summary>A collection with an enumeration as its key. Keys are stored as decimal numbers.</summary>
public class EnumIntCollection<TKey, TValue>() : Collection<TKey, TValue>(Enum32Comparer<TKey>.Default) where TKey : struct, Enum
{
    protected override string KeyToString(TKey key) => SerializationUtilities.AsInt(key).ToString(CultureInfo.InvariantCulture);

    protected override TKey StringToKey(string name) =>
        SerializationUtilities.AsEnum<TKey>(int.Parse(name, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture));
}

/// <summary>A collection whose keys are the ids of objects in a scene.</summary>
public class SceneIdCollection<TValue> : EnumIntCollection<SceneId, TValue>;
