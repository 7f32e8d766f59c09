using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>A serializer seen by code that knows its type only at run time.</summary>
public interface ISerializer
{
    /// <summary>Whether a member that holds this value is written at all.</summary>
    bool ShouldSerialize(object? value);

    void Serialize(BsonWriter writer, object? value);

    /// <summary>
    /// Reads one value, into <paramref name="current"/> where its kind allows it.
    /// <paramref name="changed"/> is raised when the result differs from it, and never lowered.
    /// </summary>
    object? Deserialize(BsonReader reader, object? current, ref bool changed);
}
