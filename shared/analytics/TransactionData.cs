namespace Corvane;

/// <summary>Identifies the record or component that a transaction is about. Requests contain this struct instead of the object itself.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public struct TransactionData(ITransactionItem item) : ITransactionItem
{
    public ItemId itemId = item.ItemId;
    public FileId fileId = item.FileId;

    readonly ItemId ITransactionItem.ItemId => itemId;
    readonly FileId ITransactionItem.FileId => fileId;
}

public static class TransactionItemExtension
{
    public static TransactionData GetTransactionData(this ITransactionItem item) => new(item);
}
