using System.Collections;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>
/// The set that profiles keep: it lists its elements in the order in which they were added, and stores itself as an
/// array. Only the bulk additions (the constructor, <see cref="UnionWith"/>, <see cref="SymmetricExceptWith"/>) sort
/// the whole set, whenever they add something.
/// </summary>
public sealed class OrderedHashSet<T> : ISelfSerializer, ISet<T>, IReadOnlyCollection<T>
{
    readonly List<T> _list = [];
    readonly HashSet<T> _hashSet = [];

    public OrderedHashSet()
    {
    }

    /// <summary>The distinct elements, sorted.</summary>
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

    /// <summary>Toggles each element in turn, so one that occurs twice ends as it was.</summary>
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

    /// <summary>Elements are compared place by place, so the same ones in another order are a change.</summary>
    public void Deserialize(BsonReader reader, ref bool changed)
    {
        Serialization.Require<List<T>>().Deserialize(reader, _list, ref changed);
        _hashSet.Clear();
        _list.RemoveAll(item => !_hashSet.Add(item));
    }

    /// <summary>By the natural order, but strings by their characters, so that it is the same in every language.</summary>
    void Sort() => _list.Sort(typeof(T) == typeof(string) ? (IComparer<T>)StringComparer.Ordinal : null);
}
