namespace Corvane;

/// <summary>Is told when a collection that it listens to announces its changes.</summary>
public interface ICollectionChangedHandler
{
    void OnCollectionChanged();
}

/// <summary>An element that knows its key: the collection hands it over whenever it stores the element.</summary>
public interface ICollectionKey<TKey>
{
    void SetKey(TKey key);
}
