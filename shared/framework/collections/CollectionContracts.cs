namespace Corvane;

/// <summary>An object that is notified when a collection has changed.</summary>
public interface ICollectionChangedHandler
{
    void OnCollectionChanged();
}

/// <summary>An element that knows its own key. The collection sets the key whenever it stores the element.</summary>
public interface ICollectionKey<TKey>
{
    void SetKey(TKey key);
}
