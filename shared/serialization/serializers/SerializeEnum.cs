/*
 * Converts enumeration values to numbers through SerializationUtilities: 8-byte types are written
 * as Int64, smaller ones as Int32. Reading goes by the stored type instead of the size of T, so a
 * number stored as Int32 can still be read into an 8-byte enumeration.
 */
using System.Runtime.CompilerServices;
using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Stores enumerations as integers, never by name. Enumerations with fewer than 32 bits are stored as unsigned numbers.</summary>
sealed class SerializeEnum<T> : Serializer<T> where T : struct, Enum
{
    public override void Serialize(BsonWriter writer, T value)
    {
        if (Unsafe.SizeOf<T>() == sizeof(long))
            writer.WriteInt64(SerializationUtilities.AsLong(value));
        else
            writer.WriteInt32(SerializationUtilities.AsInt(value));
    }

    public override T Deserialize(BsonReader reader, T current, ref bool changed)
    {
        var value = reader.PeekType() switch
        {
            BsonType.Int64 => SerializationUtilities.AsEnum<T>(reader.ReadInt64()),
            BsonType.Null => SerializationUtilities.AsEnum<T>(reader.ReadValue(0)),
            _ => SerializationUtilities.AsEnum<T>(reader.ReadInt32()),
        };
        // Compares the values as numbers, because a generic T has no == operator.
        changed |= SerializationUtilities.AsLong(value) != SerializationUtilities.AsLong(current);
        return value;
    }

    public override bool ShouldSerialize(T value) => SerializationUtilities.AsLong(value) != 0;
}
