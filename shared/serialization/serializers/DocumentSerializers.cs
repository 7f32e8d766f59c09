using MongoDB.Bson;
using MongoDB.Bson.IO;
using MongoDB.Bson.Serialization;
using MongoDB.Bson.Serialization.Serializers;

namespace Corvane;

/// <summary>Stores a document that the game keeps as bytes. Reading always reports a change, without comparing old and new value.</summary>
sealed class SerializeByteBuffer : Serializer<IByteBuffer>
{
    public override void Serialize(BsonWriter writer, IByteBuffer? value)
    {
        if (value == null)
            writer.WriteNull();
        else
            writer.WriteRawBsonDocument(value);
    }

    public override IByteBuffer? Deserialize(BsonReader reader, IByteBuffer? current, ref bool changed)
    {
        changed = true;
        if (reader.IsAtStartOfDocument())
            return BsonInput.Copy(reader.ReadRawBsonDocument());
        reader.SkipValue();
        return null;
    }
}

/// <summary>Stores any value of the BSON library. Reading always reports a change, without comparing old and new value.</summary>
sealed class SerializeBsonValue : Serializer<BsonValue>
{
    static readonly BsonSerializationArgs WriteArgs = new(typeof(BsonValue), serializeAsNominalType: false, serializeIdFirst: true);
    static readonly BsonDeserializationArgs ReadArgs = new() { NominalType = typeof(BsonValue) };

    public override void Serialize(BsonWriter writer, BsonValue? value)
    {
        if (value == null)
            writer.WriteNull();
        else
            BsonValueSerializer.Instance.Serialize(BsonSerializationContext.CreateRoot(writer), WriteArgs, value);
    }

    public override BsonValue? Deserialize(BsonReader reader, BsonValue? current, ref bool changed)
    {
        changed = true;
        if (reader.PeekType() != BsonType.Null)
        {
            BsonInput.CheckNesting(reader);
            return BsonValueSerializer.Instance.Deserialize(BsonDeserializationContext.CreateRoot(reader), ReadArgs);
        }
        reader.ReadNull();
        return null;
    }
}

/// <summary>Stores a document of the BSON library. Reading always reports a change, without comparing old and new value.</summary>
sealed class SerializeBsonDocument : Serializer<BsonDocument>
{
    static readonly BsonSerializationArgs WriteArgs = new(typeof(BsonDocument), serializeAsNominalType: true, serializeIdFirst: true);
    static readonly BsonDeserializationArgs ReadArgs = new() { NominalType = typeof(BsonDocument) };

    public override void Serialize(BsonWriter writer, BsonDocument? value)
    {
        if (value == null)
            writer.WriteNull();
        else
            BsonDocumentSerializer.Instance.Serialize(BsonSerializationContext.CreateRoot(writer), WriteArgs, value);
    }

    public override BsonDocument? Deserialize(BsonReader reader, BsonDocument? current, ref bool changed)
    {
        changed = true;
        switch (reader.PeekType())
        {
            case BsonType.Document:
                BsonInput.CheckNesting(reader);
                return BsonDocumentSerializer.Instance.Deserialize(BsonDeserializationContext.CreateRoot(reader), ReadArgs);
            case BsonType.Null:
                reader.ReadNull();
                return null;
            default:
                throw new NotSupportedException($"Unable to deserialize {reader.CurrentBsonType} as BsonDocument");
        }
    }
}
