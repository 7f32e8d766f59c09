/*
 * Writes a reference as an Int32 id and, on reading, resolves that id again through
 * DroppedContent.Find, so the record's own fields aren't stored.
 */
using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Serializes a reference to a record as the record's id. Reading returns the player's variant of the record.</summary>
public sealed class GameItemSerializer<T> : Serializer<T> where T : GameItem
{
    public override void Serialize(BsonWriter writer, T? value) => writer.WriteInt32((int)(value?.itemId ?? ItemId.None));

    public override T? Deserialize(BsonReader reader, T? current, ref bool changed)
    {
        var id = ReadId(reader);
        // Compares ids, not objects, with null counting as ItemId.None; a flag that is already
        // true stays true.
        changed |= id != (current?.itemId ?? ItemId.None);
        return id == ItemId.None ? null : DroppedContent.Find<T>(id);
    }

    static ItemId ReadId(BsonReader reader)
    {
        switch (reader.PeekType())
        {
            case BsonType.Null:
                reader.ReadNull();
                return ItemId.None;
            case BsonType.Int32:
                return (ItemId)reader.ReadInt32();
            // Serialize writes Int32 only, but ids stored as text are parsed too.
            default:
                return reader.ReadString().ToItemId();
        }
    }
}
