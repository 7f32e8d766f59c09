namespace Engine;

/// <summary>A list with a version number, so that loops can notice when the list changes.</summary>
sealed class ItemList<T>
{
    T[] _items = [];

    public int Count { get; private set; }

    /// <summary>A number that increases with each change of the list.</summary>
    public int Version { get; private set; }

    public T this[int index] => index < Count ? _items[index] : throw new ArgumentOutOfRangeException(nameof(index));

    public void Add(T item) => Insert(Count, item);

    public void Insert(int index, T item)
    {
        if (Count == _items.Length)
            Array.Resize(ref _items, Math.Max(4, 2 * Count));
        Array.Copy(_items, index, _items, index + 1, Count - index);
        _items[index] = item;
        Count++;
        Version++;
    }

    public void RemoveAt(int index)
    {
        Count--;
        Array.Copy(_items, index + 1, _items, index, Count - index);
        _items[Count] = default!;
        Version++;
    }

    public int IndexOf(T item) => Array.IndexOf(_items, item, 0, Count);
}
