using System.Collections;

namespace Corvane;

// The keys and the values of the dictionary as collections. They copy nothing, so later changes of the dictionary are visible in them, too.
public partial class OrderedDictionary<TKey, TValue>
{
    /// <summary>What both collections have in common: they can't be changed.</summary>
    interface IView<T> : ICollection<T>, IReadOnlyCollection<T>
    {
        IEnumerator IEnumerable.GetEnumerator() => ((IEnumerable<T>)this).GetEnumerator();

        void ICollection<T>.Add(T item) => throw ReadOnly();

        bool ICollection<T>.Remove(T item) => throw ReadOnly();

        void ICollection<T>.Clear() => throw ReadOnly();

        static NotSupportedException ReadOnly() => new("The collection is read only.");
    }

    /// <summary>The keys of the dictionary in order.</summary>
    public readonly struct KeysCollection(OrderedDictionary<TKey, TValue> outer) : IView<TKey>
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

    /// <summary>The values of the dictionary in order.</summary>
    public readonly struct ValuesCollection(OrderedDictionary<TKey, TValue> outer) : IView<TValue>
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

    /// <summary>Checks the arguments of a copy. Like an index that is too high, the end of the array is refused even if there is nothing to copy.</summary>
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
