namespace Corvane;

/// <summary>A collection whose keys are the ids of records, including records that no longer exist.</summary>
public class ItemIdCollection<TValue>() : Collection<ItemId, TValue>(Enum32Comparer<ItemId>.Default)
{
    protected override string KeyToString(ItemId key) => key.ToKeyString();

    protected override ItemId StringToKey(string name) => name.ToItemId();
}
