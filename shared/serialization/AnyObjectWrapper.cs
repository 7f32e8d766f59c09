using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Stores a value whose type is known only to the code that uses it.</summary>
/// <remarks>
/// <para>Documents and arrays stay raw data, an <see cref="IByteBuffer"/>, until the first call of <see cref="Get"/> names their type.</para>
/// <para>This is a struct so that members of this type are never null. Call <see cref="Get"/> on the member itself: a copy deserializes an object
/// of its own, and changes to that object aren't stored.</para>
/// </remarks>
public struct AnyObjectWrapper(object? obj) : ISelfSerializer
{
    /// <summary>The raw data or the value. Null if there is no value.</summary>
    object? _obj = obj;

    /// <summary>Corrects outdated data of a profile when <see cref="Get"/> deserializes it. Null if the value doesn't come from a profile.</summary>
    ProfileReading? _source;

    public readonly bool containsRawData => _obj is IByteBuffer;

    /// <summary>Returns the value as it is now: the raw data or, after <see cref="Get"/> was called, the deserialized value.</summary>
    public readonly object? GetRaw() => _obj;

    /// <summary>Returns the value, or the default value of the type if there is none. All calls must use the same type.</summary>
    public T? Get<T>()
    {
        if (_obj is IByteBuffer raw)
        {
            using (_source?.Continue())
                _obj = Serialization.Deserialize<T>(raw);
        }
        return _obj switch
        {
            null => default,
            T value => value,
            _ => throw new InvalidCastException("AnyObjectWrapper should be accessed as object of single type"),
        };
    }

    public override readonly string? ToString() => _obj?.ToString();

    public readonly bool ShouldSerialize() => _obj != null;

    public readonly void Serialize(BsonWriter writer) => SerializeObj(writer, _obj);

    public void Deserialize(BsonReader reader, ref bool changed)
    {
        object? old = _obj;
        _obj = DeserializeObj(reader);
        _source = ProfileReading.Current;
        // Raw data always counts as changed, because buffers with the same content aren't equal.
        changed |= !Equals(old, _obj);
    }

    /// <summary>Writes a value of any type.</summary>
    /// <remarks>
    /// Raw data is written as a document, even if it was read from an array. Both consist of the same bytes, and <see cref="Get"/> can read either as a list.
    /// </remarks>
    public static void SerializeObj(BsonWriter writer, object? value)
    {
        if (value == null)
            writer.WriteNull();
        else if (value is IByteBuffer raw)
            writer.WriteRawBsonDocument(raw);
        else
            Serialization.Require(value.GetType()).Serialize(writer, value);
    }

    /// <summary>Reads the next value. Documents and arrays stay raw data. Types that aren't listed here, such as dates and binary data, give null.</summary>
    public static object? DeserializeObj(BsonReader reader) => reader.PeekType() switch
    {
        BsonType.Document => BsonInput.Copy(reader.ReadRawBsonDocument()),
        BsonType.Array => BsonInput.Copy(reader.ReadRawBsonArray()),
        BsonType.Double => reader.ReadDouble(),
        BsonType.String => reader.ReadString(),
        BsonType.ObjectId => reader.ReadObjectId(),
        BsonType.Boolean => reader.ReadBoolean(),
        BsonType.Int32 => reader.ReadInt32(),
        BsonType.Int64 => reader.ReadInt64(),
        _ => Skip(reader),
    };

    static object? Skip(BsonReader reader)
    {
        reader.SkipValue();
        return null;
    }
}
