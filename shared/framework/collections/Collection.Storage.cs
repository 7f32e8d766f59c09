using System.Diagnostics.CodeAnalysis;
using MongoDB.Bson.IO;

namespace Corvane;

// Writes the collection as a BSON document with one element for each key, and reads it back into the same object.
public abstract partial class Collection<TKey, TValue> : ISelfSerializer
{
    public bool ShouldSerialize() => true;

    public virtual void Serialize(BsonWriter writer)
    {
        writer.WriteStartDocument();
        foreach (var (key, value) in _values)
        {
            writer.WriteName(KeyToString(key));
            if (GetElementType(key, reader: null, writer, value) is { } type)
                Serialization.Require(type).Serialize(writer, value);
            else
                Serialization.Require<TValue>().Serialize(writer, value);
        }
        writer.WriteEndDocument();
    }

    /// <summary>Reads the collection. Existing elements are updated, and those that are missing in the data are removed.</summary>
    /// <remarks>Discards the changed keys that were recorded before.</remarks>
    /// <param name="reader">The reader, positioned at the collection.</param>
    /// <param name="changed">Set to true if an element has changed. If it is already true, the whole object that contains the collection is new.</param>
    public virtual void Deserialize(BsonReader reader, ref bool changed)
    {
        if (!reader.StartObject())
            return;
        // In a new object, all elements count as changed from the start. Their keys needn't be recorded, because a new collection has no listeners yet.
        bool isNew = changed;
        var missing = new HashSet<TKey>(_values.Keys, comparer);
        _changedKeys = new();
        while (!reader.EndObject())
        {
            bool elementChanged = isNew;
            if (!TryReadElement(reader, out var key, ref elementChanged))
                continue;
            missing.Remove(key);
            if (elementChanged && !isNew)
                _changedKeys.Add(key);
            changed |= elementChanged;
        }
        if (missing.Count > 0)
        {
            RemoveAll(missing);
            changed = true;
        }
    }

    /// <summary>Returns the name under which a key is stored.</summary>
    protected abstract string KeyToString(TKey key);

    /// <summary>Returns the key for a stored name. Can return null to leave the element out, for example if its record no longer exists.</summary>
    protected abstract TKey? StringToKey(string name);

    /// <summary>Returns the class of an element, or null if it is <typeparamref name="TValue"/> itself.</summary>
    /// <param name="key">The key of the element.</param>
    /// <param name="reader">When reading, the reader at the element's value. Otherwise null.</param>
    /// <param name="writer">When writing, the writer. Otherwise null.</param>
    /// <param name="element">When writing, the element. Otherwise the default value.</param>
    protected virtual Type? GetElementType(TKey key, BsonReader? reader, BsonWriter? writer, TValue? element) => null;

    /// <summary>Reads the next key and its element, and stores them. Returns false if the key is left out or the element is null.</summary>
    bool TryReadElement(BsonReader reader, [MaybeNullWhen(false)] out TKey key, ref bool changed)
    {
        key = StringToKey(reader.ReadName());
        if (key is null)
        {
            reader.SkipValue();
            return false;
        }
        _values.TryGetValue(key, out var current);
        var element = GetElementType(key, reader, writer: null, element: default) is { } type
            ? (TValue?)Serialization.Require(type).Deserialize(reader, current, ref changed)
            : Serialization.Require<TValue>().Deserialize(reader, current, ref changed);
        if (element is null)
            return false;
        Store(key, element);
        return true;
    }

    void RemoveAll(HashSet<TKey> removed)
    {
        // Follows the order of the collection, so that listeners are notified in this order, too.
        foreach (var key in Keys)
            if (removed.Contains(key))
                _changedKeys.Add(key);
        _values.RemoveAll(removed);
    }
}
