using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Stores lists as arrays. Reading changes the existing list instead of creating a new one.</summary>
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

    /// <summary>Reads an array into a list, and updates the elements that the list already contains. Any other value empties the list.</summary>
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

    /// <summary>Reads an array into a list. An added element counts as a change only if it differs from the default value, such as 0.</summary>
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
