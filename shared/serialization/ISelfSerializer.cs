using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>A type that writes and reads itself as exactly one BSON value.</summary>
public interface ISelfSerializer
{
    void Serialize(BsonWriter writer);

    /// <summary>Reads a value into this instance.</summary>
    /// <param name="reader">The reader, positioned at the value.</param>
    /// <param name="changed">Set to true if the instance has changed. Otherwise left as it was.</param>
    void Deserialize(BsonReader reader, ref bool changed);

    /// <summary>Returns whether a member with this value is stored. If not, documents leave the member out.</summary>
    bool ShouldSerialize();
}
