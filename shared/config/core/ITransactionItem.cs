namespace Corvane;

/// <summary>Names a thing in a transaction record: a configuration item, or one component of it.</summary>
public interface ITransactionItem
{
    ItemId ItemId { get; }
    FileId FileId { get; }
}
