using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>A dictionary for players' profiles, for example with the production of each building. Keeps the order in which elements were added.</summary>
/// <remarks>
/// <para>On the client, objects can listen to single elements, like a building to its production. So the collection records which keys have changed. But it
/// doesn't notify the listeners itself: the module that contains it must call <see cref="ChangeElements"/> in <see cref="Module.NotifyChanges"/>. Modules
/// whose collections have no listeners needn't do that.</para>
/// <para>Subclasses define how keys are stored. Collection.Storage.cs writes and reads the collection.</para>
/// </remarks>
/// <param name="comparer">
/// The comparer for lookups, or null for the default. It must agree with the keys' own Equals, which the listeners and the recorded keys use.
/// </param>
public abstract partial class Collection<TKey, TValue>(IEqualityComparer<TKey>? comparer = null) : IEnumerable<KeyValuePair<TKey, TValue>>
    where TKey : notnull
{
    readonly OrderedDictionary<TKey, TValue> _values = new(comparer);
    readonly CollectionListeners<TKey> _listeners = new();

    /// <summary>The keys that have changed since the last call of <see cref="ChangeElements"/>. <see cref="Deserialize"/> also discards them.</summary>
    OrderedHashSet<TKey> _changedKeys = new();

    public OrderedDictionary<TKey, TValue>.KeysCollection Keys => _values.Keys;

    public OrderedDictionary<TKey, TValue>.ValuesCollection Values => _values.Values;

    public int Count => _values.Count;

    /// <summary>A number that changes whenever an element is added, replaced or removed, but not when an element itself changes.</summary>
    protected int Version => _values.Version;

    /// <summary>The element with this key. If there is none, reading returns the result of <see cref="DefaultValue"/>, but doesn't store it.</summary>
    /// <param name="key">The key of the element.</param>
    /// <param name="readOnly">Pass false before you change a member of the element, so that the key is recorded as changed. Ignored by the setter.</param>
    public virtual TValue? this[TKey key, bool readOnly = true]
    {
        get
        {
            if (!_values.TryGetValue(key, out var value))
                return DefaultValue(key);
            if (!readOnly)
                MarkAsChanged(key);
            return value;
        }
        set
        {
            Store(key, value!);
            MarkAsChanged(key);
        }
    }

    /// <summary>Returns the value for a key that the collection doesn't contain.</summary>
    public virtual TValue? DefaultValue(TKey key) => default;

    /// <summary>Returns the element with this key. If there is none, stores and returns the result of <see cref="DefaultValue"/>.</summary>
    /// <remarks>Records only new elements as changed. After changing an existing one, call <see cref="MarkAsChanged"/> if it can have listeners.</remarks>
    public TValue GetOrAdd(TKey key)
    {
        if (_values.TryGetValue(key, out var value))
            return value;
        value = DefaultValue(key)!;
        Store(key, value);
        MarkAsChanged(key);
        return value;
    }

    public bool ContainsKey(TKey key) => _values.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => _values.TryGetValue(key, out value);

    public bool Remove(TKey key)
    {
        if (!_values.Remove(key))
            return false;
        MarkAsChanged(key);
        return true;
    }

    public void Clear()
    {
        foreach (var key in Keys)
            MarkAsChanged(key);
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
    /// <remarks>Needed only after changes of an element's members. The collection itself records elements that are added, replaced or removed.</remarks>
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

    void Store(TKey key, TValue value)
    {
        (value as ICollectionKey<TKey>)?.SetKey(key);
        _values[key] = value;
    }
}
