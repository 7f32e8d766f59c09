using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

// Writes and reads single values of any type. Analytics events use these methods without a wrapper.
public partial struct AnyObjectWrapper
{
    /// <summary>Writes a value, or the raw data of one.</summary>
    public static void SerializeObj(BsonWriter writer, object? value)
    {
        if (value == null)
            writer.WriteNull();
        else if (value is IByteBuffer raw)
            // Also right for lists: documents and arrays consist of the same bytes, and a list can be read from either.
            writer.WriteRawBsonDocument(raw);
        else
            Serialization.Require(value.GetType()).Serialize(writer, value);
    }

    /// <summary>Reads the next value. Objects and lists stay raw data, an <see cref="IByteBuffer"/>.</summary>
    /// <returns>Null for types that the game doesn't store in this way, such as dates.</returns>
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
        _ => SkipToNull(reader),
    };

    static object? SkipToNull(BsonReader reader)
    {
        reader.SkipValue();
        return null;
    }
}
