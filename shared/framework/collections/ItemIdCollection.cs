namespace Corvane;

/// <summary>A collection by the id of a configuration item, which need not exist any more.</summary>
public class ItemIdCollection<TValue>() : Collection<ItemId, TValue>(Enum32Comparer<ItemId>.Default)
{
    protected override string KeyToString(ItemId key) => key.ToKeyString();

    protected override ItemId StringToKey(string name) => name.ToItemId();
}
