using System.Collections;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>A set for profiles, which is stored as an array. It keeps the order in which elements were added.</summary>
/// <remarks>
/// The exceptions are the constructor, <see cref="UnionWith"/> and <see cref="SymmetricExceptWith"/>: they sort the
/// whole set after they have added elements.
/// </remarks>
public sealed class OrderedHashSet<T> : ISelfSerializer, ISet<T>, IReadOnlyCollection<T>
{
    readonly List<T> _list = [];
    readonly HashSet<T> _hashSet = [];

    public OrderedHashSet()
    {
    }

    /// <summary>Creates a set with the distinct elements of a sequence, sorted.</summary>
    public OrderedHashSet(IEnumerable<T> collection)
    {
        foreach (var item in collection)
            Add(item);
        Sort();
    }

    public int Count => _hashSet.Count;

    public bool IsReadOnly => false;

    public bool Contains(T item) => _hashSet.Contains(item);

    public bool Add(T item)
    {
        if (!_hashSet.Add(item))
            return false;
        _list.Add(item);
        return true;
    }

    void ICollection<T>.Add(T item) => Add(item);

    public bool Remove(T item) => _hashSet.Remove(item) && _list.Remove(item);

    public void Clear()
    {
        _hashSet.Clear();
        _list.Clear();
    }

    public void CopyTo(T[] array, int arrayIndex) => _list.CopyTo(array, arrayIndex);

    public List<T>.Enumerator GetEnumerator() => _list.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void UnionWith(IEnumerable<T> other)
    {
        ArgumentNullException.ThrowIfNull(other);
        bool added = false;
        foreach (var item in other)
            added |= Add(item);
        if (added)
            Sort();
    }

    public void ExceptWith(IEnumerable<T> other)
    {
        ArgumentNullException.ThrowIfNull(other);
        foreach (var item in other)
            Remove(item);
    }

    public void IntersectWith(IEnumerable<T> other)
    {
        _hashSet.IntersectWith(other);
        _list.RemoveAll(item => !_hashSet.Contains(item));
    }

    /// <summary>Removes the elements of <paramref name="other"/> that the set contains, and adds those that it lacks.</summary>
    /// <remarks>Duplicates in <paramref name="other"/> cancel each other out.</remarks>
    public void SymmetricExceptWith(IEnumerable<T> other)
    {
        ArgumentNullException.ThrowIfNull(other);
        bool added = false;
        foreach (var item in other)
            if (!Remove(item))
                added |= Add(item);
        if (added)
            Sort();
    }

    public bool IsSubsetOf(IEnumerable<T> other) => _hashSet.IsSubsetOf(other);

    public bool IsSupersetOf(IEnumerable<T> other) => _hashSet.IsSupersetOf(other);

    public bool IsProperSubsetOf(IEnumerable<T> other) => _hashSet.IsProperSubsetOf(other);

    public bool IsProperSupersetOf(IEnumerable<T> other) => _hashSet.IsProperSupersetOf(other);

    public bool Overlaps(IEnumerable<T> other) => _hashSet.Overlaps(other);

    public bool SetEquals(IEnumerable<T> other) => _hashSet.SetEquals(other);

    public bool ShouldSerialize() => true;

    public void Serialize(BsonWriter writer) => Serialization.Require<List<T>>().Serialize(writer, _list);

    /// <summary>Replaces the elements with the stored ones. A different order also counts as a change.</summary>
    public void Deserialize(BsonReader reader, ref bool changed)
    {
        Serialization.Require<List<T>>().Deserialize(reader, _list, ref changed);
        _hashSet.Clear();
        _list.RemoveAll(item => !_hashSet.Add(item));
    }

    /// <summary>
    /// Sorts the elements in their natural order. Texts are compared by character codes, so that the order is the same
    /// in all languages.
    /// </summary>
    void Sort() => _list.Sort(typeof(T) == typeof(string) ? (IComparer<T>)StringComparer.Ordinal : null);
}
