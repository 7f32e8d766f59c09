namespace Corvane;

/// <summary>The reason for a change of the wallet, for analytics and observers.</summary>
public sealed class TransactionInfo
{
    public readonly TransactionSource source;

    /// <summary>The record that the change is about, such as an item, a building or a chest.</summary>
    public readonly ItemId? id;

    /// <summary>The number of a component of the record <see cref="id"/>, or another number, such as a level. The meaning depends on the source.</summary>
    public readonly FileId? fid;

    /// <summary>Additional text for analytics, often JSON.</summary>
    public readonly string? details;

    /// <summary>The place in the game where the change occurs. Only used if the source doesn't determine the place.</summary>
    public readonly LocationType? customLocation;

    /// <summary>Whether the change counts as one of the day's purchases. The price of the sorting yard's energy depends on their number.</summary>
    public bool dailyBuy;

    public TransactionInfo(TransactionSource source, ItemId? id = null, FileId? fid = null,
        LocationType? customLocation = null, string? details = null)
    {
        this.source = source;
        this.id = id;
        this.fid = fid;
        this.customLocation = customLocation;
        this.details = details;
    }

    public TransactionInfo(TransactionSource source, GameItemComponent component, string? details = null)
        : this(source, component.ItemId, component.fileId, details: details)
    {
    }

    public TransactionInfo(TransactionSource source, ItemId id, int extra, string? details = null)
        : this(source, id, (FileId)extra, details: details)
    {
    }

    public TransactionInfo(TransactionSource source, int extra, string? details = null)
        : this(source, null, (FileId)extra, details: details)
    {
    }

    public TransactionInfo(TransactionSource source, ITransactionItem item) : this(source, item.ItemId, item.FileId)
    {
    }

    public static implicit operator TransactionInfo(TransactionSource source) => new(source);

    /// <summary>The place in the game where the change occurs, for analytics. Null if the place is unknown.</summary>
    public LocationType? Location => TransactionLocations.Get(source, customLocation);
}
