using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Stores arrays. Reading creates a new array, but updates and keeps the elements of the old one.</summary>
sealed class SerializeArray<T> : Serializer<T[]>
{
    const int FirstCapacity = 4;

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

    /// <summary>Reads an array. Reports only changes of its elements, not that it has become shorter.</summary>
    /// <remarks>
    /// For members with an array, this is enough: they count every new array as a change. Lists and other collections of arrays don't notice the new length.
    /// </remarks>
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
                Array.Resize(ref items, Math.Max(FirstCapacity, count * 2));
            // Each element gets a flag of its own. If it is a collection, it notes its changed keys only if the flag isn't already set.
            bool itemChanged = wasChanged;
            items[count] = _serializer.Deserialize(reader, count < current.Length ? current[count] : default, ref itemChanged)!;
            changed |= itemChanged;
            count++;
        }
        Array.Resize(ref items, count);
        return items;
    }
}
