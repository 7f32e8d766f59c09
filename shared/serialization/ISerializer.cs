using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>A serializer for callers that know the type of a value only at run time.</summary>
public interface ISerializer
{
    /// <summary>Returns whether a member with this value is stored. If not, documents leave the member out.</summary>
    bool ShouldSerialize(object? value);

    void Serialize(BsonWriter writer, object? value);

    /// <summary>Reads a value. If the type allows it, <paramref name="current"/> is updated and returned instead of a new object.</summary>
    /// <param name="reader">The reader, positioned at the value.</param>
    /// <param name="current">The previous value.</param>
    /// <param name="changed">Set to true if the value has changed. Otherwise left as it was.</param>
    object? Deserialize(BsonReader reader, object? current, ref bool changed);
}
