/*
 * Writes each entry as a field whose name is the key converted to text, and reads such a document
 * back into the dictionary it is given. Deserialize updates the entries first, then removes the
 * keys that the document lacked, and reports through the flag whether a value changed or a key
 * disappeared.
 */
using System.ComponentModel;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Stores a dictionary as a document, with its keys as names.</summary>
sealed class SerializeDictionary<TKey, TValue> : Serializer<Dictionary<TKey, TValue>> where TKey : notnull
{
    static readonly TypeConverter Converter =
        typeof(TKey).IsEnum ? new EnumIntConverter(typeof(TKey)) : TypeDescriptor.GetConverter(typeof(TKey));

    readonly Serializer<TValue> _serializer = Serialization.Require<TValue>();

    public override void Serialize(BsonWriter writer, Dictionary<TKey, TValue>? value)
    {
        if (value == null)
        {
            writer.WriteNull();
            return;
        }
        writer.WriteStartDocument();
        foreach (var (key, item) in value)
        {
            writer.WriteName(Converter.ConvertToInvariantString(key));
            _serializer.Serialize(writer, item);
        }
        writer.WriteEndDocument();
    }

    public override Dictionary<TKey, TValue> Deserialize(BsonReader reader, Dictionary<TKey, TValue>? current, ref bool changed)
    {
        current ??= [];
        if (!reader.StartObject())
        {
            changed |= current.Count > 0;
            current.Clear();
            return current;
        }
        bool wasChanged = changed;
        // Each key that is read is struck off this set. If the dictionary has a and b, and the
        // document b and c, then a is left over and gets removed.
        var missing = current.Keys.ToHashSet(current.Comparer);
        while (!reader.EndObject())
        {
            var key = (TKey)Converter.ConvertFromInvariantString(reader.ReadName())!;
            missing.Remove(key);
            // Starts from the caller's flag, not from earlier entries, so one changed entry
            // doesn't mark those after it.
            bool itemChanged = wasChanged;
            current[key] = _serializer.Deserialize(reader, current.GetValueOrDefault(key), ref itemChanged)!;
            changed |= itemChanged;
        }
        foreach (var key in missing)
            current.Remove(key);
        changed |= missing.Count > 0;
        return current;
    }
}
