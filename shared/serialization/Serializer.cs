using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Writes values of one type as BSON and reads them back. There is one for each type.</summary>
public abstract class Serializer<T> : ISerializer
{
    public static Serializer<T>? Instance => Serialization.GetSerializer<T>(warn: true);

    public abstract void Serialize(BsonWriter writer, T? value);

    /// <summary>
    /// Reads one value, into <paramref name="current"/> where its kind allows it.
    /// <paramref name="changed"/> is raised when the result differs from it, and never lowered.
    /// </summary>
    public abstract T? Deserialize(BsonReader reader, T? current, ref bool changed);

    /// <summary>Whether a member that holds this value is written at all.</summary>
    public virtual bool ShouldSerialize(T? value) => value != null;

    bool ISerializer.ShouldSerialize(object? value) => value != null && ShouldSerialize((T)value);

    void ISerializer.Serialize(BsonWriter writer, object? value) => Serialize(writer, (T?)value);

    object? ISerializer.Deserialize(BsonReader reader, object? current, ref bool changed) =>
        Deserialize(reader, current is T known ? known : default, ref changed);
}
