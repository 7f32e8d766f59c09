using MongoDB.Bson.IO;
using MongoDB.Bson.Serialization;

namespace Corvane;

/// <summary>Writes values of one type as BSON and reads them back. Each type has one serializer.</summary>
public abstract class Serializer<T> : ISerializer, IBsonSerializer<T>
{
    static Serializer<T>? s_instance;

    /// <summary>
    /// The serializer for <typeparamref name="T"/>. If the type can't be serialized, this is null, and a warning is
    /// logged.
    /// </summary>
    public static Serializer<T>? Instance => s_instance ?? FindInstance();

    Type IBsonSerializer.ValueType => typeof(T);

    /// <summary>Writes exactly one value. <paramref name="value"/> is null only if the type allows that.</summary>
    public abstract void Serialize(BsonWriter writer, T? value);

    /// <summary>
    /// Reads exactly one value. If the type allows it, <paramref name="current"/> is updated and returned instead of a
    /// new object.
    /// </summary>
    /// <param name="reader">The reader, positioned at the value.</param>
    /// <param name="current">The previous value.</param>
    /// <param name="changed">Set to true if the value has changed. Otherwise left as it was.</param>
    public abstract T? Deserialize(BsonReader reader, T? current, ref bool changed);

    /// <summary>Returns whether a member with this value is stored. Elements of arrays and dictionaries are always stored.</summary>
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

    /// <summary>Finds the serializer for <typeparamref name="T"/>.</summary>
    /// <remarks>The serializer isn't cached while the thread is creating others, because all new ones are dropped if one of them fails.</remarks>
    static Serializer<T>? FindInstance()
    {
        var serializer = Serialization.GetSerializer<T>(warn: true);
        if (!SerializerRegistry.IsCreating)
            s_instance = serializer;
        return serializer;
    }
}
