using System.Globalization;
using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Serializes a reference to a component as one 64-bit number: the component's number in the upper half, the record's id in the lower.</summary>
/// <remarks>A component that doesn't exist is read as null instead of causing an error, because requests can contain any number.</remarks>
public sealed class GameItemComponentSerializer<T> : Serializer<T> where T : GameItemComponent
{
    public override void Serialize(BsonWriter writer, T? value) =>
        writer.WriteInt64(value is null ? 0 : ((long)value.FileId << 32) | (uint)value.ItemId);

    public override T? Deserialize(BsonReader reader, T? current, ref bool changed)
    {
        var (itemId, fileId) = ReadIds(reader);
        if (itemId == ItemId.None && fileId == FileId.None)
        {
            changed |= current is not null;
            return null;
        }
        changed |= current is null || current.FileId != fileId || current.ItemId != itemId;
        return GameData.Get<GameItemContainer>(itemId)?.RawItem(fileId) as T;
    }

    static (ItemId, FileId) ReadIds(BsonReader reader)
    {
        switch (reader.PeekType())
        {
            case BsonType.Null:
                reader.ReadNull();
                return default;
            case BsonType.String:
                string[] parts = reader.ReadString().Split('#');
                return (parts[0].ToItemId(), (FileId)(int)long.Parse(parts[1], NumberStyles.Integer, CultureInfo.InvariantCulture));
            default:
                long ids = reader.ReadInt64();
                return ((ItemId)(int)ids, (FileId)(int)(ids >> 32));
        }
    }
}
