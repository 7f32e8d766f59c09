/*
 * Keeps its values in a plain array indexed by the number of the enumeration value, and stores
 * them as a BSON array without the keys. The array is created on first access or by reading, and
 * both ways pass through Fit, which sets its length.
 */
using System.Collections;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>An array with one element for each value of an enumeration.</summary>
[SharedSerializable]
public class EnumArray<TEnum, TValue> : ISelfSerializer, IEnumerable<(TEnum key, TValue value)> where TEnum : struct, Enum
{
    TValue[]? _data;

    public static TEnum[] keys => EnumUtils<TEnum>.LengthKeys;

    /// <summary>
    /// Returns a reference into the array, so a caller can change a struct element in place.
    /// </summary>
    public virtual ref TValue this[TEnum key] => ref GetBackingData()[SerializationUtilities.AsInt(key)];

    public TValue[] GetBackingData()
    {
        if (_data == null)
            CreateEmpty();
        return _data!;
    }

    public void CreateEmpty() => _data = Fit([]);

    public IEnumerator<(TEnum key, TValue value)> GetEnumerator()
    {
        foreach (var key in keys)
            yield return (key, this[key]);
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public bool ShouldSerialize() => true;

    public void Serialize(BsonWriter writer) => Serialization.Require<TValue[]>().Serialize(writer, GetBackingData());

    public void Deserialize(BsonReader reader, ref bool changed) =>
        _data = Fit(Serialization.Require<TValue[]>().Deserialize(reader, _data, ref changed) ?? []);

    /// <summary>Shortens or extends an array to one element for each key.</summary>
    static TValue[] Fit(TValue[] data)
    {
        // Taken before the resize, because new elements start here. With a highest value of 4,
        // three stored elements are kept and indexes 3 and 4 are created; of seven, the last two
        // are dropped.
        int filled = data.Length;
        if (filled == EnumUtils<TEnum>.Length)
            return data;
        Array.Resize(ref data, EnumUtils<TEnum>.Length);
        for (int i = filled; i < data.Length; i++)
            data[i] = New<TValue>.Create();
        return data;
    }
}
