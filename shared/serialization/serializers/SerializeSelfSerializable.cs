/*
 * Passes writing, reading and the decision whether to store a value on to the value itself, and
 * represents null as a BSON null. Reading reuses the current object, or creates one if there is
 * none.
 */
using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Lets values of type <typeparamref name="T"/> write and read themselves. Only null is handled here.</summary>
class SerializeSelfSerializable<T> : Serializer<T> where T : ISelfSerializer
{
    public override void Serialize(BsonWriter writer, T? value)
    {
        if (value == null)
            writer.WriteNull();
        else
            value.Serialize(writer);
    }

    public override T? Deserialize(BsonReader reader, T? current, ref bool changed)
    {
        if (reader.PeekType() == BsonType.Null)
        {
            changed |= !EqualityComparer<T>.Default.Equals(current, default);
            reader.ReadNull();
            return default;
        }
        current ??= New<T>.Create();
        current.Deserialize(reader, ref changed);
        // If T is a struct, the call above changed only this method's copy, so callers must use
        // the returned value.
        return current;
    }

    public override bool ShouldSerialize(T? value) => value != null && value.ShouldSerialize();
}
