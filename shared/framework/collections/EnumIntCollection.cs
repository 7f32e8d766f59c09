using System.Globalization;

namespace Corvane;

/// <summary>A collection whose keys are stored as decimal numbers.</summary>
public class EnumIntCollection<TKey, TValue>() : Collection<TKey, TValue>(Enum32Comparer<TKey>.Default) where TKey : struct, Enum
{
    protected override string KeyToString(TKey key) => SerializationUtilities.AsInt(key).ToString(CultureInfo.InvariantCulture);

    protected override TKey StringToKey(string name) =>
        SerializationUtilities.AsEnum<TKey>(int.Parse(name, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture));
}

/// <summary>A collection by place in a scene.</summary>
public class SceneIdCollection<TValue> : EnumIntCollection<SceneId, TValue>;
