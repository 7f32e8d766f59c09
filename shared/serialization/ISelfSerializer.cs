using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>A type that writes and reads itself, as exactly one BSON value.</summary>
public interface ISelfSerializer
{
    void Serialize(BsonWriter writer);

    /// <summary>Reads into this very object and raises <paramref name="changed"/> when that changes anything.</summary>
    void Deserialize(BsonReader reader, ref bool changed);

    /// <summary>Whether a member that holds this object is written at all.</summary>
    bool ShouldSerialize();
}
