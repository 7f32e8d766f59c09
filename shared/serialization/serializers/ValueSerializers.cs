/*
 * Reads and writes single values: booleans, strings, byte arrays and object ids. Each Deserialize
 * returns the value it has read and uses the current one only for comparison. The flag is combined
 * with |=, so a change that the caller has already noted isn't lost when this value is the same.
 */
using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

sealed class SerializeBool : Serializer<bool>
{
    public override void Serialize(BsonWriter writer, bool value) => writer.WriteBoolean(value);

    public override bool Deserialize(BsonReader reader, bool current, ref bool changed)
    {
        bool value = reader.ReadBoolean();
        changed |= value != current;
        return value;
    }

    /// <summary>
    /// False is the default, so a member that is left out gets it back when it is reset.
    /// </summary>
    public override bool ShouldSerialize(bool value) => value;
}

sealed class SerializeString : Serializer<string>
{
    /// <summary>
    /// Null and the empty string are written differently, so they remain distinct when read.
    /// </summary>
    public override void Serialize(BsonWriter writer, string? value)
    {
        if (value == null)
            writer.WriteNull();
        else
            writer.WriteString(value);
    }

    public override string? Deserialize(BsonReader reader, string? current, ref bool changed)
    {
        string? value = null;
        // ReadString throws on a BSON null, so the type has to be checked first.
        if (reader.PeekType() == BsonType.Null)
            reader.ReadNull();
        else
            value = reader.ReadString();
        changed |= value != current;
        return value;
    }
}

/// <summary>Stores byte arrays. A member that was null when it was stored is read as an empty array.</summary>
sealed class SerializeByteArray : Serializer<byte[]>
{
    public override void Serialize(BsonWriter writer, byte[]? value)
    {
        if (value == null)
            writer.WriteNull();
        else
            writer.WriteBytes(value);
    }

    public override byte[] Deserialize(BsonReader reader, byte[]? current, ref bool changed)
    {
        byte[] value = reader.ReadBytes();
        // The array has just been read, so != would compare references and report a change even
        // for equal bytes.
        changed |= !BsonExtensions.BsonDataEquals(value, current);
        return value;
    }
}

sealed class SerializeObjectId : Serializer<ObjectId>
{
    public override void Serialize(BsonWriter writer, ObjectId value) => writer.WriteObjectId(value);

    public override ObjectId Deserialize(BsonReader reader, ObjectId current, ref bool changed)
    {
        var value = reader.ReadObjectId();
        changed |= value != current;
        return value;
    }
}
