using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>
/// Holds a value of any type. Documents and arrays are only deserialized when <see cref="Get"/> is called for the
/// first time.
/// </summary>
/// <remarks>If the struct is copied before the first call, each copy deserializes the value for itself.</remarks>
public struct AnyObjectWrapper(object? obj) : ISelfSerializer
{
    object? _obj = obj;

    /// <summary>
    /// Corrects outdated data of a profile when the value is deserialized later. Null if the value doesn't come from a
    /// profile.
    /// </summary>
    ProfileReading? _source;

    public readonly bool containsRawData => _obj is IByteBuffer;

    /// <summary>Returns the value as it is now: the raw data or, after <see cref="Get"/> was called, the deserialized value.</summary>
    public readonly object? GetRaw() => _obj;

    /// <summary>Returns the value. All calls must use the same type.</summary>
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
        changed |= !Equals(old, _obj);
    }

    public static void SerializeObj(BsonWriter writer, object? value)
    {
        if (value == null)
            writer.WriteNull();
        else if (value is IByteBuffer raw)
            writer.WriteRawBsonDocument(raw);
        else
            Serialization.Require(value.GetType()).Serialize(writer, value);
    }

    /// <summary>Reads the next value. Types that aren't handled here, such as dates and binary data, give null.</summary>
    public static object? DeserializeObj(BsonReader reader)
    {
        switch (reader.PeekType())
        {
            case BsonType.Document:
                return BsonInput.Copy(reader.ReadRawBsonDocument());
            case BsonType.Array:
                return BsonInput.Copy(reader.ReadRawBsonArray());
            case BsonType.Double:
                return reader.ReadDouble();
            case BsonType.String:
                return reader.ReadString();
            case BsonType.ObjectId:
                return reader.ReadObjectId();
            case BsonType.Boolean:
                return reader.ReadBoolean();
            case BsonType.Int32:
                return reader.ReadInt32();
            case BsonType.Int64:
                return reader.ReadInt64();
            default:
                reader.SkipValue();
                return null;
        }
    }
}
