using System.Collections;

namespace Corvane;

/// <summary>A dictionary that keeps the order in which keys were added. Replacing a value doesn't change the order.</summary>
/// <remarks>
/// Access by position uses named methods or <see cref="IList{T}"/>, because a second indexer would be ambiguous for
/// integer keys.
/// </remarks>
public class OrderedDictionary<TKey, TValue> : IDictionary<TKey, TValue>, IReadOnlyDictionary<TKey, TValue>, IList<KeyValuePair<TKey, TValue>>
    where TKey : notnull
{
    readonly System.Collections.Generic.OrderedDictionary<TKey, TValue> _entries;

    /// <summary>A number that changes with every write, so that a running enumeration notices the change and throws.</summary>
    /// <remarks>Unlike in .NET's own class, replacing a value also changes the number.</remarks>
    int _version;

    public OrderedDictionary() : this(null)
    {
    }

    public OrderedDictionary(IEqualityComparer<TKey>? comparer) => _entries = new(comparer);

    public int Count => _entries.Count;

    /// <summary>A number that changes with every write, so that callers can tell whether a cached result is outdated.</summary>
    public int Version => _version;

    public bool IsReadOnly => false;

    public KeysCollection Keys => new(this);

    public ValuesCollection Values => new(this);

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
            _version++;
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
        _version++;
    }

    public void Add(KeyValuePair<TKey, TValue> pair) => Add(pair.Key, pair.Value);

    public bool Remove(TKey key)
    {
        if (!_entries.Remove(key))
            return false;
        _version++;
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
        _version++;
    }

    public bool Contains(KeyValuePair<TKey, TValue> pair) =>
        TryGetValue(pair.Key, out var value) && EqualityComparer<TValue>.Default.Equals(value, pair.Value);

    public int IndexOf(KeyValuePair<TKey, TValue> pair) => Contains(pair) ? _entries.IndexOf(pair.Key) : -1;

    public KeyValuePair<TKey, TValue> GetAt(int index) => _entries.GetAt(index);

    /// <summary>Replaces the key and the value at a position.</summary>
    public void SetAt(int index, KeyValuePair<TKey, TValue> pair)
    {
        _entries.SetAt(index, pair.Key, pair.Value);
        _version++;
    }

    public void Insert(int index, KeyValuePair<TKey, TValue> pair)
    {
        _entries.Insert(index, pair.Key, pair.Value);
        _version++;
    }

    public void RemoveAt(int index)
    {
        _entries.RemoveAt(index);
        _version++;
    }

    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex) =>
        ((ICollection<KeyValuePair<TKey, TValue>>)_entries).CopyTo(array, arrayIndex);

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Enumerates the pairs in order. Throws if the dictionary changes during the enumeration.</summary>
    public struct Enumerator(OrderedDictionary<TKey, TValue> outer) : IEnumerator<KeyValuePair<TKey, TValue>>
    {
        readonly int _version = outer._version;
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
            if (_version != outer._version)
                throw new InvalidOperationException("The dictionary was changed while it was enumerated.");
        }
    }

    /// <summary>The keys of the dictionary in order. Later changes of the dictionary are visible here, too.</summary>
    public readonly struct KeysCollection(OrderedDictionary<TKey, TValue> outer) : ICollection<TKey>, IReadOnlyCollection<TKey>
    {
        public int Count => outer.Count;

        public bool IsReadOnly => true;

        public bool Contains(TKey key) => outer.ContainsKey(key);

        public void CopyTo(TKey[] array, int index)
        {
            CheckTarget(array, index, Count);
            foreach (var key in this)
                array[index++] = key;
        }

        public Enumerator GetEnumerator() => new(outer.GetEnumerator());

        IEnumerator<TKey> IEnumerable<TKey>.GetEnumerator() => GetEnumerator();

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

        void ICollection<TKey>.Add(TKey key) => throw ReadOnly();

        bool ICollection<TKey>.Remove(TKey key) => throw ReadOnly();

        void ICollection<TKey>.Clear() => throw ReadOnly();

        public struct Enumerator(OrderedDictionary<TKey, TValue>.Enumerator inner) : IEnumerator<TKey>
        {
            OrderedDictionary<TKey, TValue>.Enumerator _inner = inner;

            public readonly TKey Current => _inner.Current.Key;

            readonly object IEnumerator.Current => Current;

            public bool MoveNext() => _inner.MoveNext();

            public void Reset() => _inner.Reset();

            public readonly void Dispose()
            {
            }
        }
    }

    /// <summary>The values of the dictionary in order. Later changes of the dictionary are visible here, too.</summary>
    public readonly struct ValuesCollection(OrderedDictionary<TKey, TValue> outer) : ICollection<TValue>, IReadOnlyCollection<TValue>
    {
        public int Count => outer.Count;

        public bool IsReadOnly => true;

        public bool Contains(TValue value)
        {
            foreach (var present in this)
                if (EqualityComparer<TValue>.Default.Equals(present, value))
                    return true;
            return false;
        }

        public void CopyTo(TValue[] array, int index)
        {
            CheckTarget(array, index, Count);
            foreach (var value in this)
                array[index++] = value;
        }

        public Enumerator GetEnumerator() => new(outer.GetEnumerator());

        IEnumerator<TValue> IEnumerable<TValue>.GetEnumerator() => GetEnumerator();

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

        void ICollection<TValue>.Add(TValue value) => throw ReadOnly();

        bool ICollection<TValue>.Remove(TValue value) => throw ReadOnly();

        void ICollection<TValue>.Clear() => throw ReadOnly();

        public struct Enumerator(OrderedDictionary<TKey, TValue>.Enumerator inner) : IEnumerator<TValue>
        {
            OrderedDictionary<TKey, TValue>.Enumerator _inner = inner;

            public readonly TValue Current => _inner.Current.Value;

            readonly object? IEnumerator.Current => Current;

            public bool MoveNext() => _inner.MoveNext();

            public void Reset() => _inner.Reset();

            public readonly void Dispose()
            {
            }
        }
    }

    static NotSupportedException ReadOnly() => new("The collection is read only.");

    static void CheckTarget(Array array, int index, int count)
    {
        ArgumentNullException.ThrowIfNull(array);
        if (index < 0)
            throw new ArgumentOutOfRangeException(nameof(index), "The index cannot be less than zero.");
        if (index >= array.Length)
            throw new ArgumentOutOfRangeException(nameof(index), "The index cannot be greater than the length of the array.");
        if (array.Length - index < count)
            throw new ArgumentException("The array is not big enough to hold the collection entries.", nameof(array));
    }
}

/// <summary>A dictionary with ids of records as keys.</summary>
public sealed class OrderedDictionaryItemId<T>() : OrderedDictionary<ItemId, T>(Enum32Comparer<ItemId>.Default);
