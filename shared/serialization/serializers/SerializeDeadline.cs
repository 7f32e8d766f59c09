using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Reads a moment as it was stored, however far ahead it lies.</summary>
sealed class SerializeDeadline : SerializeSelfSerializable<Timestamp>
{
    public override Timestamp Deserialize(BsonReader reader, Timestamp current, ref bool changed)
    {
        using var reading = new ProfileReading(latest: Timestamp.Maximum);
        return base.Deserialize(reader, current, ref changed);
    }
}
