using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Lists are stored as arrays and keep their identity when they are read.</summary>
sealed class SerializeList<T> : Serializer<List<T>>
{
    readonly Serializer<T> _serializer = Serialization.Require<T>();

    public override void Serialize(BsonWriter writer, List<T>? value)
    {
        if (value == null)
        {
            writer.WriteNull();
            return;
        }
        writer.WriteStartArray();
        foreach (var item in value)
            _serializer.Serialize(writer, item);
        writer.WriteEndArray();
    }

    public override List<T> Deserialize(BsonReader reader, List<T>? current, ref bool changed)
    {
        current ??= [];
        ReadInto(current, reader, _serializer, ref changed);
        return current;
    }

    /// <summary>Reads over a list in place, element by element. Anything but an array empties it.</summary>
    public static void ReadInto(List<T> list, BsonReader reader, Serializer<T> serializer, ref bool changed)
    {
        if (reader.StartArray())
            ReadElements(list, reader, serializer, ref changed);
        else
        {
            changed |= list.Count > 0;
            list.Clear();
        }
    }

    /// <summary>A new element is compared with an empty one, so it counts as a change only if it differs from that.</summary>
    public static void ReadElements(List<T> list, BsonReader reader, Serializer<T> serializer, ref bool changed)
    {
        bool wasChanged = changed;
        int count = 0;
        for (; !reader.EndArray(); count++)
        {
            bool itemChanged = wasChanged;
            if (count < list.Count)
                list[count] = serializer.Deserialize(reader, list[count], ref itemChanged)!;
            else
                list.Add(serializer.Deserialize(reader, default, ref itemChanged)!);
            changed |= itemChanged;
        }
        if (count == list.Count)
            return;
        list.RemoveRange(count, list.Count - count);
        changed = true;
    }
}
