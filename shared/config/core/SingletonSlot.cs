namespace Corvane;

/// <summary>Holds the only record of a class. If there are several, the last registered one replaces the others.</summary>
sealed class SingletonSlot<T> where T : GameItem
{
    public T? Item { get; set; }

    /// <summary>Sets the record. Ignores variants, which are found through their base record.</summary>
    public void Register(T item)
    {
        if (VariantExtender.IsVariant(item))
            return;
        if (Item is not null && !ReferenceEquals(Item, item))
            Logger.Current.LogError("CRITICAL ERROR: Multiple instances of singleton config: " + item.name);
        Item = item;
    }
}
