using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Reads a time without correcting it, however far ahead it lies. See <see cref="DeadlineAttribute"/>.</summary>
sealed class SerializeDeadline : SerializeSelfSerializable<Timestamp>
{
    public override Timestamp Deserialize(BsonReader reader, Timestamp current, ref bool changed)
    {
        using var reading = new ProfileReading(latest: Timestamp.Maximum);
        return base.Deserialize(reader, current, ref changed);
    }
}
