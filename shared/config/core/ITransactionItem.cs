namespace Corvane;

/// <summary>Something that a wallet transaction can refer to: a record or one of its components.</summary>
public interface ITransactionItem
{
    ItemId ItemId { get; }
    FileId FileId { get; }
}
