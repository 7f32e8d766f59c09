namespace Corvane;

/// <summary>The listeners of a collection. Each listens to all changes or to those of one key.</summary>
sealed class CollectionListeners<TKey> where TKey : notnull
{
    readonly OrderedHashSet<ICollectionChangedHandler> _ofAll = new();
    readonly Dictionary<TKey, List<ICollectionChangedHandler>> _ofKeys = [];

    public void Add(ICollectionChangedHandler listener) => _ofAll.Add(listener);

    public void Remove(ICollectionChangedHandler listener) => _ofAll.Remove(listener);

    public void Add(TKey key, ICollectionChangedHandler listener)
    {
        if (!_ofKeys.TryGetValue(key, out var listeners))
            _ofKeys[key] = listeners = [];
        if (!listeners.Contains(listener))
            listeners.Add(listener);
    }

    public void Remove(TKey key, ICollectionChangedHandler listener)
    {
        if (_ofKeys.TryGetValue(key, out var listeners) && listeners.Remove(listener) && listeners.Count == 0)
            _ofKeys.Remove(key);
    }

    public void NotifyAll()
    {
        foreach (var listener in _ofAll)
            listener.OnCollectionChanged();
    }

    /// <summary>
    /// Notifies the listeners of one key. If one throws, the exception is logged and the remaining listeners of this
    /// key are skipped.
    /// </summary>
    public void Notify(TKey key)
    {
        if (!_ofKeys.TryGetValue(key, out var listeners))
            return;
        try
        {
            foreach (var listener in listeners)
                listener.OnCollectionChanged();
        }
        catch (Exception exception)
        {
            Logger.Current.LogException(exception);
        }
    }
}
