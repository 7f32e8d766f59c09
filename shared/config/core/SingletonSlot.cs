namespace Corvane;

/// <summary>Holds the one item of a class. The last one that starts up wins.</summary>
sealed class SingletonSlot<T> where T : GameItem
{
    public T? Item { get; set; }

    /// <summary>Variants are reached through the item that they stand for.</summary>
    public void Register(T item)
    {
        if (VariantExtender.IsVariant(item))
            return;
        if (Item is not null && !ReferenceEquals(Item, item))
            Logger.Current.LogError("CRITICAL ERROR: Multiple instances of singleton config: " + item.name);
        Item = item;
    }
}
