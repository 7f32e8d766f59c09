using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>A serializer for types whose values are never stored.</summary>
public sealed class NullSerializer<T> : Serializer<T>
{
    public override void Serialize(BsonWriter writer, T? value) => writer.WriteNull();

    public override T? Deserialize(BsonReader reader, T? current, ref bool changed)
    {
        reader.SkipValue();
        return current;
    }

    public override bool ShouldSerialize(T? value) => false;
}
