using System.Collections;

namespace Corvane;

public partial class OrderedDictionary<TKey, TValue>
{
    /// <summary>Shows one part of each pair of the dictionary, in order. It copies nothing and can't be changed.</summary>
    /// <typeparam name="T">The type of the part that is shown.</typeparam>
    public abstract class ConvertedPairs<T>(OrderedDictionary<TKey, TValue> outer) : ICollection<T>, IReadOnlyCollection<T>
    {
        public int Count => outer.Count;

        public bool IsReadOnly => true;

        protected OrderedDictionary<TKey, TValue> Outer => outer;

        /// <summary>Returns whether the collection contains the item. Compares all items, unless a derived class knows a faster way.</summary>
        public virtual bool Contains(T item)
        {
            foreach (var present in this)
                if (EqualityComparer<T>.Default.Equals(present, item))
                    return true;
            return false;
        }

        /// <summary>Copies all items to an array.</summary>
        /// <remarks>Unlike in .NET, the index must be inside the array even if there is nothing to copy.</remarks>
        public void CopyTo(T[] array, int index)
        {
            ArgumentNullException.ThrowIfNull(array);
            if (index < 0)
                throw new ArgumentOutOfRangeException(nameof(index), "The index cannot be less than zero.");
            if (index >= array.Length)
                throw new ArgumentOutOfRangeException(nameof(index), "The index cannot be greater than the length of the array.");
            if (array.Length - index < Count)
                throw new ArgumentException("The array is not big enough to hold the collection entries.", nameof(array));
            foreach (var item in this)
                array[index++] = item;
        }

        public Enumerator GetEnumerator() => new(this);

        IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

        void ICollection<T>.Add(T item) => throw ReadOnly();

        bool ICollection<T>.Remove(T item) => throw ReadOnly();

        void ICollection<T>.Clear() => throw ReadOnly();

        /// <summary>Returns the part of a pair that the collection shows. Called whenever an item is read.</summary>
        protected abstract T Convert(KeyValuePair<TKey, TValue> pair);

        static NotSupportedException ReadOnly() => new("The collection is read only.");

        /// <summary>A struct, so that loops allocate no memory.</summary>
        public struct Enumerator(ConvertedPairs<T> collection) : IEnumerator<T>
        {
            OrderedDictionary<TKey, TValue>.Enumerator _inner = collection.Outer.GetEnumerator();

            public readonly T Current => collection.Convert(_inner.Current);

            readonly object? IEnumerator.Current => Current;

            public bool MoveNext() => _inner.MoveNext();

            public void Reset() => _inner.Reset();

            public readonly void Dispose()
            {
            }
        }
    }
}
