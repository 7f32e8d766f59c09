using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Reads a deadline as it was stored. Other times in profiles are replaced if they are too far ahead: see <see cref="DeadlineAttribute"/>.</summary>
sealed class SerializeDeadline : SerializeSelfSerializable<Timestamp>
{
    public override Timestamp Deserialize(BsonReader reader, Timestamp current, ref bool changed)
    {
        using var reading = new ProfileReading(latest: Timestamp.Maximum);
        return base.Deserialize(reader, current, ref changed);
    }
}
