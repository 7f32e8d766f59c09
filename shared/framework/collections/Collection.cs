using System.Collections;
using System.Diagnostics.CodeAnalysis;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>
/// The keyed container that profiles keep. It holds its pairs in the order in which they were added, stores itself as
/// one document, and records which keys were changed until its owner announces them with <see cref="ChangeElements"/>.
/// </summary>
public abstract class Collection<TKey, TValue>(IEqualityComparer<TKey>? comparer = null)
    : ISelfSerializer, IEnumerable<KeyValuePair<TKey, TValue>> where TKey : notnull
{
    readonly OrderedDictionary<TKey, TValue> _values = new(comparer);
    readonly CollectionListeners<TKey> _listeners = new();
    OrderedHashSet<TKey> _changedKeys = new();

    public OrderedDictionary<TKey, TValue>.KeysCollection Keys => _values.Keys;

    public OrderedDictionary<TKey, TValue>.ValuesCollection Values => _values.Values;

    public int Count => _values.Count;

    /// <summary>Another number after every change of a key or its element, but not after one within an element.</summary>
    protected int Version => _values.Version;

    /// <summary>
    /// The element of a key, or what <see cref="DefaultValue"/> gives, which stays outside the collection. Pass
    /// <paramref name="readOnly"/> false to change the element in place: that records its key.
    /// </summary>
    public virtual TValue? this[TKey key, bool readOnly = true]
    {
        get
        {
            if (!_values.TryGetValue(key, out var value))
                return DefaultValue(key);
            if (!readOnly)
                _changedKeys.Add(key);
            return value;
        }
        set
        {
            Store(key, value!);
            _changedKeys.Add(key);
        }
    }

    /// <summary>What a missing key reads as.</summary>
    public virtual TValue? DefaultValue(TKey key) => default;

    /// <summary>The element of a key; a missing one is made by <see cref="DefaultValue"/> and stored.</summary>
    public TValue GetOrAdd(TKey key)
    {
        if (_values.TryGetValue(key, out var value))
            return value;
        value = DefaultValue(key)!;
        Store(key, value);
        _changedKeys.Add(key);
        return value;
    }

    public bool ContainsKey(TKey key) => _values.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => _values.TryGetValue(key, out value);

    public bool Remove(TKey key)
    {
        if (!_values.Remove(key))
            return false;
        _changedKeys.Add(key);
        return true;
    }

    public void Clear()
    {
        foreach (var key in Keys)
            _changedKeys.Add(key);
        _values.Clear();
    }

    public OrderedDictionary<TKey, TValue>.Enumerator GetEnumerator() => _values.GetEnumerator();

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Listens to the whole collection. A listener removes itself when it goes away.</summary>
    public void AddListener(ICollectionChangedHandler listener) => _listeners.Add(listener);

    public void RemoveListener(ICollectionChangedHandler listener) => _listeners.Remove(listener);

    /// <summary>Listens to one key.</summary>
    public void AddListener(TKey key, ICollectionChangedHandler listener) => _listeners.Add(key, listener);

    public void RemoveListener(TKey key, ICollectionChangedHandler listener) => _listeners.Remove(key, listener);

    /// <summary>
    /// Tells the listeners of all recorded keys, then once those of the whole collection, and forgets the keys. Its
    /// owner calls it; a listener must not change the collection.
    /// </summary>
    public virtual void ChangeElements()
    {
        if (_changedKeys.Count == 0)
            return;
        foreach (var key in _changedKeys)
            ChangeElement(key);
        _listeners.TellAll();
        _changedKeys.Clear();
    }

    /// <summary>Tells the listeners of one key.</summary>
    public virtual void ChangeElement(TKey key) => _listeners.Tell(key);

    public bool ShouldSerialize() => true;

    public virtual void Serialize(BsonWriter writer)
    {
        writer.WriteStartDocument();
        foreach (var (key, value) in _values)
        {
            writer.WriteName(KeyToString(key));
            if (GetElementType(key, null, writer, value) is { } type)
                Serialization.Require(type).Serialize(writer, value);
            else
                Serialization.Require<TValue>().Serialize(writer, value);
        }
        writer.WriteEndDocument();
    }

    /// <summary>
    /// Reads over the present elements. Keys recorded before are forgotten, and those that this read changes are
    /// recorded, unless the caller knows of a change already: then only removed ones are.
    /// </summary>
    public virtual void Deserialize(BsonReader reader, ref bool changed)
    {
        if (!reader.StartObject())
            return;
        bool wasChanged = changed;
        var missing = new HashSet<TKey>(_values.Keys, comparer);
        _changedKeys = new();
        while (!reader.EndObject())
        {
            if (StringToKey(reader.ReadName()) is not { } key)
            {
                reader.SkipValue();
                continue;
            }
            bool elementChanged = wasChanged;
            if (ReadElement(key, reader, ref elementChanged) is not { } element)
                continue;
            Store(key, element);
            missing.Remove(key);
            if (elementChanged && !wasChanged)
                _changedKeys.Add(key);
            changed |= elementChanged;
        }
        if (missing.Count == 0)
            return;
        foreach (var key in Keys)
            if (missing.Contains(key))
                _changedKeys.Add(key);
        _values.RemoveAll(missing);
        changed = true;
    }

    /// <summary>The name under which a key is stored.</summary>
    protected abstract string KeyToString(TKey key);

    /// <summary>Null leaves the element out.</summary>
    protected abstract TKey? StringToKey(string name);

    /// <summary>
    /// Names the class of an element where elements are of several; null leaves it to <typeparamref name="TValue"/>.
    /// When writing there is a writer and the element, when reading a reader that stands at the element's value.
    /// </summary>
    protected virtual Type? GetElementType(TKey key, BsonReader? reader, BsonWriter? writer, TValue? element) => null;

    TValue? ReadElement(TKey key, BsonReader reader, ref bool changed)
    {
        _values.TryGetValue(key, out var current);
        return GetElementType(key, reader, null, default) is { } type
            ? (TValue?)Serialization.Require(type).Deserialize(reader, current, ref changed)
            : Serialization.Require<TValue>().Deserialize(reader, current, ref changed);
    }

    void Store(TKey key, TValue value)
    {
        (value as ICollectionKey<TKey>)?.SetKey(key);
        _values[key] = value;
    }
}
