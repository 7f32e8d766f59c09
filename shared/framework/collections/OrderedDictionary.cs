using System.Collections;

namespace Corvane;

/// <summary>A dictionary that keeps the order in which keys were added. Replacing a value doesn't change the order.</summary>
/// <remarks>
/// Unlike the .NET class of the same name, it has <see cref="Version"/> and <see cref="RemoveAll"/>, and enumerations also throw after a value was replaced.
/// Access by position uses named methods or <see cref="IList{T}"/>, because a second indexer would be ambiguous for integer keys.
/// </remarks>
public partial class OrderedDictionary<TKey, TValue> : IDictionary<TKey, TValue>, IReadOnlyDictionary<TKey, TValue>, IList<KeyValuePair<TKey, TValue>>
    where TKey : notnull
{
    readonly System.Collections.Generic.OrderedDictionary<TKey, TValue> _entries;

    public OrderedDictionary() : this(null)
    {
    }

    public OrderedDictionary(IEqualityComparer<TKey>? comparer) => _entries = new(comparer);

    public int Count => _entries.Count;

    /// <summary>A number that changes with every write, so that callers can tell whether a cached result is outdated.</summary>
    public int Version { get; private set; }

    public bool IsReadOnly => false;

    public KeysCollection Keys => field ??= new(this);

    public ValuesCollection Values => field ??= new(this);

    ICollection<TKey> IDictionary<TKey, TValue>.Keys => Keys;
    ICollection<TValue> IDictionary<TKey, TValue>.Values => Values;
    IEnumerable<TKey> IReadOnlyDictionary<TKey, TValue>.Keys => Keys;
    IEnumerable<TValue> IReadOnlyDictionary<TKey, TValue>.Values => Values;

    public TValue this[TKey key]
    {
        get => _entries[key];
        set
        {
            _entries[key] = value;
            Version++;
        }
    }

    KeyValuePair<TKey, TValue> IList<KeyValuePair<TKey, TValue>>.this[int index]
    {
        get => GetAt(index);
        set => SetAt(index, value);
    }

    public bool ContainsKey(TKey key) => _entries.ContainsKey(key);

    public bool TryGetValue(TKey key, [System.Diagnostics.CodeAnalysis.MaybeNullWhen(false)] out TValue value) =>
        _entries.TryGetValue(key, out value);

    public void Add(TKey key, TValue value)
    {
        _entries.Add(key, value);
        Version++;
    }

    public void Add(KeyValuePair<TKey, TValue> pair) => Add(pair.Key, pair.Value);

    public bool Remove(TKey key)
    {
        if (!_entries.Remove(key))
            return false;
        Version++;
        return true;
    }

    /// <summary>Removes many keys in one pass. <see cref="Remove(TKey)"/> would move all later pairs for each key.</summary>
    public void RemoveAll(IReadOnlySet<TKey> keys)
    {
        var kept = _entries.Where(pair => !keys.Contains(pair.Key)).ToArray();
        if (kept.Length == Count)
            return;
        Clear();
        foreach (var (key, value) in kept)
            _entries.Add(key, value);
    }

    public bool Remove(KeyValuePair<TKey, TValue> pair) => Contains(pair) && Remove(pair.Key);

    public void Clear()
    {
        _entries.Clear();
        Version++;
    }

    public bool Contains(KeyValuePair<TKey, TValue> pair) =>
        TryGetValue(pair.Key, out var value) && EqualityComparer<TValue>.Default.Equals(value, pair.Value);

    public int IndexOf(KeyValuePair<TKey, TValue> pair) => Contains(pair) ? _entries.IndexOf(pair.Key) : -1;

    public KeyValuePair<TKey, TValue> GetAt(int index) => _entries.GetAt(index);

    /// <summary>Replaces the key and the value at a position.</summary>
    public void SetAt(int index, KeyValuePair<TKey, TValue> pair)
    {
        _entries.SetAt(index, pair.Key, pair.Value);
        Version++;
    }

    public void Insert(int index, KeyValuePair<TKey, TValue> pair)
    {
        _entries.Insert(index, pair.Key, pair.Value);
        Version++;
    }

    public void RemoveAt(int index)
    {
        _entries.RemoveAt(index);
        Version++;
    }

    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex) =>
        ((ICollection<KeyValuePair<TKey, TValue>>)_entries).CopyTo(array, arrayIndex);

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Enumerates the pairs in order. Throws if the dictionary changes during the enumeration.</summary>
    public struct Enumerator(OrderedDictionary<TKey, TValue> outer) : IEnumerator<KeyValuePair<TKey, TValue>>
    {
        readonly int _version = outer.Version;
        int _next;

        public KeyValuePair<TKey, TValue> Current { get; private set; }

        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            CheckVersion();
            if (_next == outer.Count)
                return false;
            Current = outer.GetAt(_next++);
            return true;
        }

        public void Reset()
        {
            CheckVersion();
            _next = 0;
        }

        public readonly void Dispose()
        {
        }

        readonly void CheckVersion()
        {
            if (_version != outer.Version)
                throw new InvalidOperationException("The dictionary was changed while it was enumerated.");
        }
    }
}

/// <summary>A dictionary with ids of records as keys.</summary>
public sealed class OrderedDictionaryItemId<T>() : OrderedDictionary<ItemId, T>(Enum32Comparer<ItemId>.Default);
