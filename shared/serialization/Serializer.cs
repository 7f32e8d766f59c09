using MongoDB.Bson.IO;
using MongoDB.Bson.Serialization;

namespace Corvane;

/// <summary>Writes values of one type as BSON and reads them back. There is one for each type.</summary>
public abstract class Serializer<T> : ISerializer, IBsonSerializer<T>
{
    static Serializer<T>? s_instance;

    /// <summary>The type's serializer, or none (with a warning) when it isn't serializable.</summary>
    public static Serializer<T>? Instance => s_instance ?? FindInstance();

    Type IBsonSerializer.ValueType => typeof(T);

    /// <summary>Writes exactly one value. Null only comes in for types that can be null.</summary>
    public abstract void Serialize(BsonWriter writer, T? value);

    /// <summary>
    /// Reads exactly one value, into <paramref name="current"/> where its kind allows that.
    /// <paramref name="changed"/> is raised when the result differs from it, and never lowered.
    /// </summary>
    public abstract T? Deserialize(BsonReader reader, T? current, ref bool changed);

    /// <summary>Whether a member that holds this value is written at all. Elements of arrays and maps always are.</summary>
    public virtual bool ShouldSerialize(T? value) => value != null;

    bool ISerializer.ShouldSerialize(object? value) => value != null && ShouldSerialize((T)value);

    void ISerializer.Serialize(BsonWriter writer, object? value) => Serialize(writer, (T?)value);

    object? ISerializer.Deserialize(BsonReader reader, object? current, ref bool changed) =>
        Deserialize(reader, current is T known ? known : default, ref changed);

    void IBsonSerializer<T>.Serialize(BsonSerializationContext context, BsonSerializationArgs args, T value) =>
        Serialize((BsonWriter)context.Writer, value);

    void IBsonSerializer.Serialize(BsonSerializationContext context, BsonSerializationArgs args, object? value) =>
        Serialize((BsonWriter)context.Writer, (T?)value);

    T IBsonSerializer<T>.Deserialize(BsonDeserializationContext context, BsonDeserializationArgs args) => Read(context)!;

    object? IBsonSerializer.Deserialize(BsonDeserializationContext context, BsonDeserializationArgs args) => Read(context);

    T? Read(BsonDeserializationContext context)
    {
        bool changed = true;
        return Deserialize((BsonReader)context.Reader, default, ref changed);
    }

    /// <summary>One that this thread is still making may be dropped again, so only finished ones are kept.</summary>
    static Serializer<T>? FindInstance()
    {
        var serializer = Serialization.GetSerializer<T>(warn: true);
        if (!SerializerRegistry.IsMaking)
            s_instance = serializer;
        return serializer;
    }
}
