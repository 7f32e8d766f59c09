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
    OrderedHashSet<TKey> _changedKeys = new();

    public OrderedDictionary<TKey, TValue>.KeysCollection Keys => _values.Keys;

    public OrderedDictionary<TKey, TValue>.ValuesCollection Values => _values.Values;

    public int Count => _values.Count;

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
            (value as ICollectionKey<TKey>)?.SetKey(key);
            _values[key] = value!;
            _changedKeys.Add(key);
        }
    }

    /// <summary>What a missing key reads as.</summary>
    public virtual TValue? DefaultValue(TKey key) => default;

    /// <summary>The element of a key; a missing one is made by <see cref="DefaultValue"/> and stored.</summary>
    public TValue GetOrAdd(TKey key)
    {
        if (!_values.TryGetValue(key, out var value))
            this[key] = value = DefaultValue(key)!;
        return value;
    }

    public bool ContainsKey(TKey key) => _values.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => _values.TryGetValue(key, out value);

    public bool Remove(TKey key) => _values.Remove(key) && (_changedKeys.Add(key) || true);

    public void Clear()
    {
        foreach (var key in Keys)
            _changedKeys.Add(key);
        _values.Clear();
    }

    public OrderedDictionary<TKey, TValue>.Enumerator GetEnumerator() => _values.GetEnumerator();

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void AddListener(ICollectionChangedHandler listener) => throw new NotImplementedException();

    public void RemoveListener(ICollectionChangedHandler listener) => throw new NotImplementedException();

    public void AddListener(TKey key, ICollectionChangedHandler listener) => throw new NotImplementedException();

    public void RemoveListener(TKey key, ICollectionChangedHandler listener) => throw new NotImplementedException();

    /// <summary>The name under which a key is stored.</summary>
    protected abstract string KeyToString(TKey key);

    protected abstract TKey StringToKey(string name);

    /// <summary>
    /// Names the class of an element where elements are of several; null leaves it to <typeparamref name="TValue"/>.
    /// When writing there is a writer and the element, when reading a reader that stands at the element's value.
    /// </summary>
    protected virtual Type? GetElementType(TKey key, BsonReader? reader, BsonWriter? writer, TValue? element) => null;

    public bool ShouldSerialize() => true;

    public virtual void Serialize(BsonWriter writer) => throw new NotImplementedException();

    public virtual void Deserialize(BsonReader reader, ref bool changed) => throw new NotImplementedException();

    /// <summary>Tells the listeners of all recorded keys, then those of the whole collection, and forgets the keys.</summary>
    public virtual void ChangeElements() => _changedKeys = new();

    /// <summary>Tells the listeners of one key.</summary>
    protected virtual void ChangeElement(TKey key) => throw new NotImplementedException();
}
