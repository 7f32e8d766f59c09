using System.Collections;
using System.Diagnostics.CodeAnalysis;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>A dictionary for profiles. It keeps the order in which elements were added, and records which keys have changed.</summary>
/// <remarks>To notify the listeners of these keys, the module with the collection must call <see cref="ChangeElements"/>. Many modules don't.</remarks>
public abstract class Collection<TKey, TValue>(IEqualityComparer<TKey>? comparer = null)
    : ISelfSerializer, IEnumerable<KeyValuePair<TKey, TValue>> where TKey : notnull
{
    readonly OrderedDictionary<TKey, TValue> _values = new(comparer);
    readonly CollectionListeners<TKey> _listeners = new();
    OrderedHashSet<TKey> _changedKeys = new();

    public OrderedDictionary<TKey, TValue>.KeysCollection Keys => _values.Keys;

    public OrderedDictionary<TKey, TValue>.ValuesCollection Values => _values.Values;

    public int Count => _values.Count;

    /// <summary>A number that changes whenever an element is added, replaced or removed, but not when an element itself changes.</summary>
    protected int Version => _values.Version;

    /// <summary>
    /// The element with this key. If there is none, reading returns the result of <see cref="DefaultValue"/>, but doesn't
    /// store it.
    /// </summary>
    /// <param name="key">The key of the element.</param>
    /// <param name="readOnly">Pass false to change the element in place: the key is then recorded as changed.</param>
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

    /// <summary>Returns the value for a key that the collection doesn't contain.</summary>
    public virtual TValue? DefaultValue(TKey key) => default;

    /// <summary>Returns the element with this key. If there is none, stores and returns the result of <see cref="DefaultValue"/>.</summary>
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

    /// <summary>Adds a listener for changes of all keys. The listener has to remove itself.</summary>
    public void AddListener(ICollectionChangedHandler listener) => _listeners.Add(listener);

    public void RemoveListener(ICollectionChangedHandler listener) => _listeners.Remove(listener);

    /// <summary>Adds a listener for changes of one key.</summary>
    public void AddListener(TKey key, ICollectionChangedHandler listener) => _listeners.Add(key, listener);

    public void RemoveListener(TKey key, ICollectionChangedHandler listener) => _listeners.Remove(key, listener);

    /// <summary>Records that an element has changed, so that <see cref="ChangeElements"/> notifies its listeners.</summary>
    public void MarkAsChanged(TKey key) => _changedKeys.Add(key);

    /// <summary>Notifies the listeners of all changed keys, then the listeners of the whole collection.</summary>
    /// <remarks>Called by the module that contains the collection. Listeners must not change the collection.</remarks>
    public virtual void ChangeElements()
    {
        if (_changedKeys.Count == 0)
            return;
        foreach (var key in _changedKeys)
            ChangeElement(key);
        _listeners.NotifyAll();
        _changedKeys.Clear();
    }

    /// <summary>Notifies the listeners of one key.</summary>
    public virtual void ChangeElement(TKey key) => _listeners.Notify(key);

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
    /// <param name="changed">
    /// Set to true if an element has changed. If it is already true, because the whole object is new, only the keys of removed
    /// elements are recorded as changed.
    /// </param>
    public virtual void Deserialize(BsonReader reader, ref bool changed)
    {
        if (!reader.StartObject())
            return;
        bool wasChanged = changed;
        var missing = new HashSet<TKey>(_values.Keys, comparer);
        _changedKeys = new();
        while (!reader.EndObject())
        {
            bool elementChanged = wasChanged;
            if (!TryReadElement(reader, out var key, ref elementChanged))
                continue;
            missing.Remove(key);
            if (elementChanged && !wasChanged)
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

    /// <summary>Returns the key for a stored name, or null to leave the element out.</summary>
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

    void Store(TKey key, TValue value)
    {
        (value as ICollectionKey<TKey>)?.SetKey(key);
        _values[key] = value;
    }
}
