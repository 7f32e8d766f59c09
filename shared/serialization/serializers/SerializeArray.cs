using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Stores arrays. Reading creates a new array, but updates and keeps the elements of the old one.</summary>
sealed class SerializeArray<T> : Serializer<T[]>
{
    const int FirstRoom = 4;

    readonly Serializer<T> _serializer = Serialization.Require<T>();

    public override void Serialize(BsonWriter writer, T[]? value)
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

    /// <summary>Reads an array. Doesn't report that it has become shorter: members notice that themselves, but lists of arrays don't.</summary>
    public override T[]? Deserialize(BsonReader reader, T[]? current, ref bool changed)
    {
        if (!reader.StartArray())
            return null;
        bool wasChanged = changed;
        current ??= [];
        var items = new T[current.Length];
        int count = 0;
        while (!reader.EndArray())
        {
            if (count == items.Length)
                Array.Resize(ref items, Math.Max(FirstRoom, count * 2));
            bool itemChanged = wasChanged;
            items[count] = _serializer.Deserialize(reader, count < current.Length ? current[count] : default, ref itemChanged)!;
            changed |= itemChanged;
            count++;
        }
        Array.Resize(ref items, count);
        return items;
    }
}
